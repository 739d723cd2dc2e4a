import { Layers } from 'lucide-react';
import { Link } from 'react-router';
import { halfYearKey } from '#/data/model/abiturSettings.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { toggleFullSubject, toggleStrike } from '../choices/abiturChanges.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import type { AbiturResult } from '../engine/abiturResult.ts';
import type { HalfYearResult } from '../engine/halfYearResults.ts';
import { BLOCK_I_TONE } from '../parts/display.ts';
import { SubjectTag } from '../parts/SubjectTag.tsx';
import { PaperField } from './PaperField.tsx';

export function HalfYearsCard() {
  const { result } = useAbitur();
  const change = useChangeAbitur();
  return (
    <Card>
      <SectionHeader icon={<Layers />} title="Halbjahresleistungen (Block I)" />
      <p className="small">
        Abiturfächer und Pflichtfächer werden komplett eingebracht, der Rest wird automatisch mit
        den besten Halbjahresleistungen punktoptimiert aufgefüllt (max. 600 P).
      </p>
      <h3 className="caps mt-4 mb-2">Komplett einbringen (Pflicht)</h3>
      <FullSubjectChips />
      <p className="small mt-2">
        ★ = Abiturfach (automatisch Pflicht). Was dein Bundesland vorschreibt, rechnet die App
        selbst: Markiere nur, was deine Schule zusätzlich verlangt. Andere Markierungen können deine
        Note verschlechtern.
      </p>
      <PaperField />
      <ul className="rows mt-3">
        {result.hjl.map((entry) => (
          <HalfYearRow
            key={halfYearKey(entry)}
            entry={entry}
            result={result}
            onToggleStrike={() => void change(toggleStrike(halfYearKey(entry)))}
          />
        ))}
        {result.hjl.length === 0 && (
          <li className="well grid justify-items-center gap-2.5 p-3 text-center">
            <p className="small">Noch keine Halbjahresleistungen vorhanden</p>
            <Link className="btn soft sm" to="/noten">
              Noten eintragen
            </Link>
          </li>
        )}
      </ul>
    </Card>
  );
}

function FullSubjectChips() {
  const { subjects, abitur, countingExamIds, result } = useAbitur();
  const change = useChangeAbitur();
  return (
    <Chips wrap label="Komplett einbringen (Pflicht)">
      {subjects.map(({ id, name, short }) => {
        const isExam = countingExamIds.includes(id);
        const isAlwaysFull = result.mandatoryIds.includes(id);
        return (
          <Chip
            key={id}
            tone={BLOCK_I_TONE}
            active={isAlwaysFull || abitur.fullSubjectIds.includes(id)}
            disabled={isAlwaysFull}
            className="opacity-100"
            title={
              isAlwaysFull
                ? `${isExam ? 'Abiturfach' : 'Leistungsfach'} – immer komplett`
                : 'Alle 4 Halbjahre verpflichtend einbringen'
            }
            onClick={() => void change(toggleFullSubject(id))}
          >
            {short || name}
            {isExam && ' ★'}
          </Chip>
        );
      })}
    </Chips>
  );
}

interface HalfYearRowProps {
  entry: HalfYearResult;
  result: AbiturResult;
  onToggleStrike: () => void;
}

function HalfYearRow({ entry, result, onToggleStrike }: HalfYearRowProps) {
  const key = halfYearKey(entry);
  const isStruck = result.struckKeys.has(key);
  return (
    <li
      className={classNames(
        'flex min-h-11 flex-wrap items-center justify-end gap-x-2.5',
        !result.eingebrachtKeys.has(key) && 'abitur-faded',
      )}
    >
      <span className="small num w-9 flex-none">{entry.termLabel}</span>
      <span className="flex grow basis-28 items-center gap-1.5">
        <b className="title">{entry.subjectName}</b>
        {entry.isLeistungsfach && <SubjectTag />}
      </span>
      {result.pflichtKeys.has(key) ? (
        <Badge tone={BLOCK_I_TONE}>Pflicht</Badge>
      ) : (
        <Button
          variant="text"
          size="sm"
          title={isStruck ? 'Streichung aufheben' : 'Diese Halbjahresleistung streichen'}
          onClick={onToggleStrike}
        >
          {isStruck ? 'gestrichen ↺' : 'streichen'}
        </Button>
      )}
      <GradeChip value={entry.points} system="oberstufe" />
    </li>
  );
}
