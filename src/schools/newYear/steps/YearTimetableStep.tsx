import { CalendarDays } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { sharedTimetableDraft, withTimetableDraft } from '#/data/timetable/timetableDraft.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import {
  Marked,
  SetupFooter,
  SetupScreen,
  SetupSecondaryButton,
} from '#/shell/setup/SetupScreen.tsx';
import { useScheduleLookup } from '#/timetable/sharing/useScheduleLookup.ts';
import type { YearWizard } from '../useYearWizard.ts';
import { systemOf } from '../yearAnswers.ts';
import { CodeForm, Panel, SubjectChoice } from './panelParts.tsx';

export function YearTimetableStep({ change, next }: YearWizard) {
  return (
    <SetupScreen
      title={<Marked>Stundenplan</Marked>}
      sub="Du kannst ihn von einem Freund übernehmen oder später manuell in der App anlegen."
      footer={<SetupFooter next={next} />}
    >
      <TimetableCodePanel change={change} />
    </SetupScreen>
  );
}

function TimetableCodePanel({ change }: Pick<YearWizard, 'change'>) {
  const [isExpanded, setIsExpanded] = useState(false);
  const [result, setResult] = useState<string | null>(null);
  const lookup = useScheduleLookup();

  function takeOver(payload: SchedulePayload, ids: string[]) {
    change((current) =>
      withTimetableDraft(current, sharedTimetableDraft(payload, ids), systemOf(current)),
    );
    setResult(resultText(payload, ids));
    lookup.dropFound();
    lookup.setCode('');
  }

  if (result) {
    return (
      <>
        <Notice kind="success">{result}</Notice>
        <SetupSecondaryButton onClick={() => setResult(null)}>
          Noch einen Stundenplan importieren
        </SetupSecondaryButton>
      </>
    );
  }
  if (lookup.found) {
    const { payload } = lookup.found;
    return (
      <FoundTimetable
        payload={payload}
        onTake={(ids) => takeOver(payload, ids)}
        onCancel={lookup.dropFound}
      />
    );
  }
  if (!isExpanded) {
    return (
      <SetupOption
        icon={<CalendarDays />}
        title="Stundenplan von Freunden laden..."
        onClick={() => setIsExpanded(true)}
      />
    );
  }
  return (
    <Panel
      title="Stundenplan importieren"
      text="Hast du einen 4-stelligen Code? Übernimm den Stundenplan von Freunden."
      onClose={() => setIsExpanded(false)}
    >
      <CodeForm lookup={lookup} label="Code" buttonLabel="Prüfen" />
    </Panel>
  );
}

interface FoundTimetableProps {
  payload: SchedulePayload;
  onTake: (subjectIds: string[]) => void;
  onCancel: () => void;
}

function FoundTimetable({ payload, onTake, onCancel }: FoundTimetableProps) {
  const { ownerName, subjects, lessons } = payload;
  return (
    <Panel
      title={ownerName ? `${ownerName}s Stundenplan` : 'Stundenplan gefunden'}
      text={`${countOf(subjects.length, 'Fach', 'Fächer')} · ${countOf(lessons.length, 'Stunde', 'Stunden')} · wähle, was du übernehmen willst`}
      closeLabel="Abbrechen"
      onClose={onCancel}
    >
      <SubjectChoice
        subjects={subjects}
        buttonLabel={(count) => `${count} Fach${count === 1 ? '' : '+Stunden'} übernehmen`}
        onTake={onTake}
      />
    </Panel>
  );
}

function resultText({ ownerName, lessons }: SchedulePayload, ids: string[]): string {
  const taken = lessons.filter(({ subjectId }) => ids.includes(subjectId));
  const owner = ownerName ? ` von ${ownerName}` : '';
  const counts = `${countOf(ids.length, 'Fach', 'Fächer')} & ${countOf(taken.length, 'Stunde', 'Stunden')}`;
  return `${counts}${owner} übernommen.`;
}
