import { ArrowRight, CircleCheck, GraduationCap, Settings2, TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { REALSCHULE_GRUPPEN } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { formatDecimal } from '#/data/subjects/gradeDisplay.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { AbschlussDialog } from './AbschlussDialog.tsx';
import {
  ABSCHLUSS_EXAM_COUNT,
  type AbschlussResult,
  type AbschlussSubjectRow,
  abschlussExamSubjectIds,
  FOS_ENTRY_AVERAGE,
} from './abschluss.ts';
import { type AbschlussView, useAbschluss } from './useAbschluss.ts';

/** The forecast for the final certificate of the Realschule. */
export function MittlereReifeCard() {
  const view = useAbschluss();
  const [isSettingUp, setIsSettingUp] = useState(false);
  if (!view) return <UnratedExams />;

  const { result } = view;
  return (
    <section className="card mt-(--gap-card)">
      <CardHeader view={view} onSetUp={() => setIsSettingUp(true)} />
      <div className="grid grid-cols-1 gap-4 md:grid-cols-[190px_minmax(0,1fr)] md:gap-6">
        <p className="grid grid-cols-[auto_1fr] content-center gap-x-[14px] rounded-md bg-accent px-[18px] py-3.5 text-on-accent md:grid-cols-1 md:gap-1">
          <span className="big num row-span-2 text-[3rem] text-inherit">
            {formatDecimal(result.schnitt ?? Number.NaN, 2)}
          </span>
          <b>Schnitt</b>
          <span>
            {result.pruefungenEingetragen}/{ABSCHLUSS_EXAM_COUNT} Prüfungen
          </span>
        </p>
        <div className="grid min-w-0 grid-cols-1 content-start gap-2">
          {result.schnitt !== null && <PassStatus result={result} />}
          <ExamSubjects rows={result.faecher.filter(({ pruefungsfach }) => pruefungsfach)} />
          {result.demSchnitt !== null && <FosEntry average={result.demSchnitt} />}
        </div>
      </div>
      {!result.bestanden && result.probleme.length > 0 && (
        <div className="mt-3.5">
          <Notice kind="warning">{result.probleme.join(' ')}</Notice>
        </div>
      )}
      <AbschlussDialog view={view} open={isSettingUp} onClose={() => setIsSettingUp(false)} />
    </section>
  );
}

/** The exam grades of a pupil in a state whose rules are unknown. */
function UnratedExams() {
  const { written, oral } = useActiveSchoolYear()?.abschluss ?? {};
  const subjects = useAppStore((state) => state.subjects);
  const exams = subjects.flatMap(({ id, name }) => {
    const grades = [written?.[id], oral?.[id]].filter(Boolean);
    return grades.length > 0 ? `${name} ${grades.join(' und ')}` : [];
  });
  if (exams.length === 0) return null;
  return (
    <section className="card mt-(--gap-card)">
      <SectionHeader icon={<GraduationCap aria-hidden="true" />} title="Mittlere Reife" />
      <p>Deine Prüfungsnoten: {exams.join(' · ')}</p>
      <p className="small mt-1">
        Ob du bestanden hast, rechnet die App nur für Bayern aus. In deinem Bundesland gelten andere
        Regeln.
      </p>
    </section>
  );
}

function CardHeader({ view, onSetUp }: { view: AbschlussView; onSetUp: () => void }) {
  const { settings, subjects } = view;
  const group = REALSCHULE_GRUPPEN.find(({ id }) => id === settings.gruppe);
  const isSetUp = abschlussExamSubjectIds(subjects, settings).length >= ABSCHLUSS_EXAM_COUNT;
  return (
    <div className="sec">
      <span className="chipicon">
        <GraduationCap aria-hidden="true" />
      </span>
      <div className="md:flex md:items-baseline md:gap-2.5">
        <h3>Mittlere Reife</h3>
        <span className="small">
          <span className="max-md:hidden">Prognose · Realschule Bayern{group && ' · '}</span>
          {group?.label}
        </span>
      </div>
      <Button
        className="ml-auto"
        size="sm"
        variant={isSetUp ? 'plain' : 'primary'}
        icon={<Settings2 aria-hidden="true" />}
        onClick={onSetUp}
      >
        {isSetUp ? 'Einstellungen' : 'Einrichten'}
      </Button>
    </div>
  );
}

function PassStatus({ result }: { result: AbschlussResult }) {
  const { bestanden, ausgleich, pruefungenEingetragen } = result;
  const isForecast = pruefungenEingetragen < ABSCHLUSS_EXAM_COUNT;
  if (!bestanden) {
    return (
      <p className="bad flex items-center gap-2 font-[650]">
        <TriangleAlert aria-hidden="true" /> Noch nicht bestanden
      </p>
    );
  }
  return (
    <p className="good flex items-center gap-2 font-[650]">
      <CircleCheck aria-hidden="true" /> {isForecast && 'Prognose: '}Bestanden
      {ausgleich && ' (mit Notenausgleich)'}
    </p>
  );
}

function ExamSubjects({ rows }: { rows: AbschlussSubjectRow[] }) {
  if (rows.length === 0) return <p className="small">Noch keine Prüfungsfächer gewählt.</p>;
  return (
    <ul className="rows">
      {rows.map((row) => (
        <li key={row.subjectId} className="flex min-h-(--tap) flex-wrap items-center gap-x-[8px]">
          <b className="title grow basis-28">{row.subjectName}</b>
          <span className="small num whitespace-nowrap">Jahr {row.jahresfortgang ?? '–'}</span>
          <ArrowRight className="size-[14px] text-muted" aria-hidden="true" />
          {/* The same width with and without a grade, so that the rows are aligned. */}
          <span className="small num min-w-[6.3em] whitespace-nowrap">
            Prüfung {row.pruefungsnote ?? 'offen'}
          </span>
          {row.gesamtnote === null ? (
            <span className="w-[26px] text-center">–</span>
          ) : (
            <GradeChip value={row.gesamtnote} system="deutschland" />
          )}
        </li>
      ))}
    </ul>
  );
}

/** Whether the average of German, English and Maths is good enough for the Fachoberschule. */
function FosEntry({ average }: { average: number }) {
  const verdict =
    average <= FOS_ENTRY_AVERAGE
      ? 'Schnitt reicht für die FOS'
      : `für die FOS wären ${formatDecimal(FOS_ENTRY_AVERAGE, 1)} nötig`;
  return (
    <p className="small">
      Deutsch, Englisch, Mathe: {formatDecimal(average, 2)} · {verdict}
    </p>
  );
}
