import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { lessonCount, lessonsText } from '#/data/calendar/lessonCount.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import type { ScheduleImportResult } from '#/data/store/actions/timetableActions.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ChoiceTile } from '#/grades/subjectEditor/ChoiceTile.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';

const SHOWN_SUBJECTS = 12;

interface TimetablePreviewProps {
  payload: SchedulePayload;
  onBack: () => void;
  onImported: (result: ScheduleImportResult) => void;
}

/** Shows what is in a timetable that somebody else shares, and imports it. */
export function TimetablePreview({ payload, onBack, onImported }: TimetablePreviewProps) {
  const hasYear = useActiveSchoolYear() !== undefined;
  const replacedCount = useAppStore((state) => lessonCount(state.lessons));
  const [mode, setMode] = useState<'replace' | 'append'>('replace');
  const importing = useAction(async () =>
    onImported(await useAppStore.getState().importSharedSchedule(payload, mode)),
  );

  return (
    <>
      <Summary payload={payload} />
      <FormField label="Übernehmen als">
        <div className="grid gap-2">
          <ChoiceTile
            active={mode === 'replace'}
            onClick={() => setMode('replace')}
            title="Stundenplan ersetzen"
            sub={`${lossText(replacedCount)}Fächer mit gleichem Namen werden zusammengeführt, deine Noten und Aufgaben bleiben.`}
          />
          <ChoiceTile
            active={mode === 'append'}
            onClick={() => setMode('append')}
            title="Hinzufügen"
            sub="Die Stunden kommen zu deinem Stundenplan dazu. Manche können sich überschneiden."
          />
        </div>
      </FormField>
      {!hasYear && <Notice kind="warning">Du brauchst ein aktives Schuljahr.</Notice>}
      {importing.error && <Notice>{importing.error}</Notice>}
      <div className="grid grid-cols-(--two-columns) gap-2">
        <Button onClick={onBack}>Zurück</Button>
        <Button variant="primary" busy={importing.busy} disabled={!hasYear} onClick={importing.run}>
          {importing.busy ? 'Übernehme …' : 'Übernehmen'}
        </Button>
      </div>
    </>
  );
}

function Summary({ payload }: { payload: SchedulePayload }) {
  const { ownerName, schoolYearName, subjects, lessons } = payload;
  return (
    <div className="rounded-md bg-well p-4">
      <span className="caps">Vorschau</span>
      <h3 className="cut">{ownerName ? `${genitive(ownerName)} Stundenplan` : 'Stundenplan'}</h3>
      <p className="small">
        {schoolYearName && `${schoolYearName} · `}
        {countOf(subjects.length, 'Fach', 'Fächer')} · {lessonsText(lessons)}
      </p>
      <div className="mt-3 flex flex-wrap gap-1.5">
        {subjects.slice(0, SHOWN_SUBJECTS).map((subject) => (
          <Badge
            key={subject.id}
            variant="solid"
            tone={subject.color}
            icon={<SubjectIcon subject={subject} className="" />}
          >
            {subject.short || subject.name}
          </Badge>
        ))}
        {subjects.length > SHOWN_SUBJECTS && (
          <Badge variant="plain">+{subjects.length - SHOWN_SUBJECTS}</Badge>
        )}
      </div>
    </div>
  );
}

function lossText(count: number): string {
  if (count === 0) return '';
  if (count === 1) return 'Deine bisherige Stunde im aktuellen Schuljahr wird gelöscht. ';
  return `Deine bisherigen ${count} Stunden im aktuellen Schuljahr werden gelöscht. `;
}

/** "Annas", but "Max’" */
function genitive(name: string): string {
  return /[sßxz]$/i.test(name) ? `${name}’` : `${name}s`;
}
