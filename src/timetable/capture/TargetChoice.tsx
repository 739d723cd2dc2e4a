import { Fragment } from 'react';
import { isWeekRotationActive, nextWeekName, WEEK_NAME_MAX } from '#/data/calendar/weekRotation.ts';
import type { RotationWeek } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { StoredTimetable, TimetableTarget } from '#/data/timetable/timetableWrite.ts';
import { knownWeekId } from '#/data/timetable/timetableWrite.ts';
import { ChoiceTile } from '#/grades/subjectEditor/ChoiceTile.tsx';
import { ChipRow } from '#/shell/kit/ChipRow.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SheetSection } from '#/shell/kit/SheetSection.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';

interface TargetOption {
  mode: TimetableTarget['mode'];
  title: string;
  hint: string;
}

const WITH_ROTATION: TargetOption[] = [
  {
    mode: 'existing_week',
    title: 'In bestehende Woche einfügen',
    hint: 'Weist die erkannten Stunden einer deiner angelegten Wochen zu.',
  },
  {
    mode: 'new_week',
    title: 'Als weitere neue Woche anlegen',
    hint: 'Hängt eine neue Woche (z. B. Woche C) an deinen Wechselrhythmus an.',
  },
  {
    mode: 'replace',
    title: 'Gesamten Stundenplan ersetzen',
    hint: 'Löscht alle bisherigen Wochen und Stunden und beginnt mit einem einfachen Plan neu.',
  },
];

const WITH_LESSONS: TargetOption[] = [
  {
    mode: 'replace',
    title: 'Bestehenden Stundenplan ersetzen',
    hint: 'Löscht deine bisherigen Stunden und setzt diesen neuen Plan ein.',
  },
  {
    mode: 'add',
    title: 'Zum Stundenplan hinzufügen',
    hint: 'Behält deine bisherigen Stunden und legt die erkannten Stunden dazu.',
  },
  {
    mode: 'new_week',
    title: 'Als neue Woche anlegen (A-/B-Wochen)',
    hint: 'Schaltet A-/B-Wochen ein: Bisheriger Plan bleibt Woche A, dieser Plan wird als neue Woche angelegt.',
  },
];

const WITHOUT_LESSONS: TargetOption[] = [
  {
    mode: 'add',
    title: 'In Stundenplan übernehmen',
    hint: 'Trägt die erkannten Stunden in deinen Stundenplan ein.',
  },
  {
    mode: 'new_week',
    title: 'Als neue Woche anlegen (A-/B-Wochen)',
    hint: 'Schaltet A-/B-Wochen ein und legt diesen Plan als neue Woche an.',
  },
];

/** Has the fields of all options, so that none is lost when the pupil switches between them. */
export type ChosenTarget = Required<TimetableTarget>;

export function defaultTarget(
  { lessons, rotation }: Pick<StoredTimetable, 'lessons' | 'rotation'>,
  shownWeekId?: string | null,
): ChosenTarget {
  const target = { weekId: knownWeekId(rotation, shownWeekId), clearsWeek: true };
  if (isWeekRotationActive(rotation)) {
    return { ...target, mode: 'existing_week', newWeekName: nextWeekName(rotation.weeks) };
  }
  return { ...target, mode: lessons.length > 0 ? 'replace' : 'add', newWeekName: 'B' };
}

interface TargetChoiceProps {
  target: ChosenTarget;
  onChange: (patch: Partial<ChosenTarget>) => void;
}

export function TargetChoice({ target, onChange }: TargetChoiceProps) {
  const rotation = useAppStore((state) => state.settings?.weekRotation);
  const hasLessons = useAppStore((state) => state.lessons.length > 0);
  const weeks = isWeekRotationActive(rotation) ? rotation.weeks : null;
  const withoutRotation = hasLessons ? WITH_LESSONS : WITHOUT_LESSONS;

  return (
    <SheetSection title="Wohin sollen die Stunden?">
      <div className="flex flex-col gap-2">
        {(weeks ? WITH_ROTATION : withoutRotation).map(({ mode, title, hint }) => (
          <Fragment key={mode}>
            <ChoiceTile
              active={mode === target.mode}
              title={title}
              sub={hint}
              onClick={() => onChange({ mode })}
            />
            {mode === target.mode && (
              <ModeFields target={target} weeks={weeks} onChange={onChange} />
            )}
          </Fragment>
        ))}
      </div>
    </SheetSection>
  );
}

function ModeFields(props: TargetChoiceProps & { weeks: RotationWeek[] | null }) {
  const { target, weeks, onChange } = props;
  if (target.mode === 'new_week') {
    return (
      <div className="px-4 py-2">
        <TextField
          label={weeks ? 'Name der Woche:' : 'Name der neuen Woche:'}
          className="w-40"
          placeholder={weeks ? 'C' : 'B'}
          maxLength={WEEK_NAME_MAX}
          value={target.newWeekName}
          onChange={(newWeekName) => onChange({ newWeekName })}
        />
      </div>
    );
  }
  if (target.mode !== 'existing_week' || !weeks) return null;
  return (
    <div className="px-4 pt-2">
      <FormField label="Woche:">
        <ChipRow
          wrap
          items={weeks.map(({ id, name }) => ({ id, label: `Woche ${name}` }))}
          value={target.weekId ?? ''}
          onChange={(weekId) => onChange({ weekId })}
        />
      </FormField>
      <label className="mt-1 flex min-h-11 cursor-pointer items-center gap-3 text-sm">
        <input
          type="checkbox"
          className="size-5 shrink-0 accent-accent"
          checked={target.clearsWeek}
          onChange={(event) => onChange({ clearsWeek: event.target.checked })}
        />
        Bestehende Stunden in dieser Woche vorher löschen
      </label>
    </div>
  );
}
