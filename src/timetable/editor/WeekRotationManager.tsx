import { ArrowRight, Plus, X } from 'lucide-react';
import { useState } from 'react';
import { addDays } from '#/data/base/dates.ts';
import {
  mondayOfWeek,
  reanchorWeekRotation,
  weekRotationIndex,
} from '#/data/calendar/weekRotation.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import type { WeekRotation } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { RotationWeeks } from './RotationWeeks.tsx';

const PREVIEW_LABELS = ['Nächste Woche', 'In 2 Wochen', 'In 3 Wochen'];

interface WeekRotationManagerProps {
  rotation: WeekRotation;
  shownWeekId: string | null;
}

interface SectionProps {
  rotation: WeekRotation;
  onChange: (patch: Partial<WeekRotation>) => void;
}

export function WeekRotationManager({ rotation, shownWeekId }: WeekRotationManagerProps) {
  const saving = useAction(useAppStore((state) => state.updateWeekRotation));
  return (
    <>
      <SaveFailure error={saving.error} />
      <div className="grid grid-cols-1 items-start gap-7 md:grid-cols-2 md:gap-x-10">
        <div className="flex flex-col gap-7">
          <CurrentWeek rotation={rotation} onChange={saving.run} />
          <Rhythm rotation={rotation} onChange={saving.run} />
        </div>
        <div className="flex flex-col gap-7">
          <RotationWeeks
            weeks={rotation.weeks}
            shownWeekId={shownWeekId}
            onRename={(weeks) => saving.run({ weeks })}
          />
          <HolidayWeeks rotation={rotation} onChange={saving.run} />
          <SwitchOff rotation={rotation} />
        </div>
      </div>
    </>
  );
}

function CurrentWeek({ rotation, onChange }: SectionProps) {
  const today = new Date(useToday());
  const weekOf = useWeekResolver();
  const current = weekRotationIndex(mondayOfWeek(today), rotation, useRegionHolidays());
  const nameOf = (weekId: string | null) => rotation.weeks.find(({ id }) => id === weekId)?.name;
  const isRepeated = (weekId: string) => rotation.pattern.filter((id) => id === weekId).length > 1;

  function reanchor(position: number) {
    const { anchorMonday, anchorIndex } = reanchorWeekRotation(rotation, today, position);
    onChange({ anchorMonday, anchorIndex });
  }

  return (
    <section className="flex flex-col gap-3">
      <h3>Welche Woche ist gerade?</h3>
      <div className="flex flex-wrap gap-2">
        {positionsOf(rotation).map(({ weekId, position }) => (
          <Button
            key={position}
            variant={position === current ? 'primary' : 'plain'}
            className="min-h-18 flex-auto gap-0 rounded-lg px-3 font-bold font-display text-2xl shadow-none"
            aria-pressed={position === current}
            onClick={() => reanchor(position)}
          >
            {nameOf(weekId) ?? '?'}
            {isRepeated(weekId) && (
              <small className="whitespace-pre text-sm">{` · ${position + 1}.`}</small>
            )}
          </Button>
        ))}
      </div>
      <p className="small">
        Stimmt es nicht mehr, z.&nbsp;B. nach den Ferien? Tipp die Woche an, die gerade wirklich
        dran ist – ab dann läuft der Rhythmus von da an weiter.
      </p>
      <ul className="grid grid-cols-3 gap-2 text-center text-second text-xs">
        {PREVIEW_LABELS.map((label, index) => (
          <li key={label} className="rounded-control bg-well px-1 py-2.5">
            {label}
            <b className="cut block font-display text-lg text-strong">
              {nameOf(weekOf(addDays(today, 7 * (index + 1)))) ?? '–'}
            </b>
          </li>
        ))}
      </ul>
    </section>
  );
}

function Rhythm({ rotation, onChange }: SectionProps) {
  const { weeks, pattern } = rotation;
  return (
    <section className="flex flex-col gap-3">
      <h3>Rhythmus</h3>
      <div className="flex flex-wrap items-center gap-2">
        {positionsOf(rotation).map(({ weekId, position }) => (
          <span key={position} className="flex items-center gap-2">
            {position > 0 && <ArrowRight aria-hidden="true" className="size-4! text-muted" />}
            <Select
              className="w-auto font-bold"
              aria-label={`${position + 1}. Woche im Rhythmus`}
              options={weeks}
              value={weekId}
              onChange={(id) => onChange({ pattern: pattern.with(position, id) })}
            />
            {pattern.length > 2 && (
              <Button
                size="sm"
                icon={<X />}
                aria-label="Aus dem Rhythmus entfernen"
                onClick={() => onChange({ pattern: pattern.toSpliced(position, 1) })}
              />
            )}
          </span>
        ))}
        <Button icon={<Plus />} onClick={() => onChange({ pattern: [...pattern, weeks[0].id] })}>
          Woche anhängen
        </Button>
      </div>
      <p className="small">
        Danach fängt der Rhythmus wieder von vorne an. Eine Woche darf mehrfach vorkommen,
        z.&nbsp;B. <b className="text-strong">A · B · A · C</b>.
      </p>
    </section>
  );
}

function HolidayWeeks({ rotation, onChange }: SectionProps) {
  return (
    <section className="flex items-center gap-4">
      <div className="grow">
        <h3>Ferienwochen überspringen</h3>
        <p className="small mt-1">
          {rotation.skipHolidayWeeks
            ? 'Wochen, die komplett in den Ferien liegen, zählen nicht mit. Nach den Ferien geht es dort weiter, wo vorher Schluss war.'
            : 'Der Rhythmus zählt jede Kalenderwoche mit – auch Ferienwochen. So ist es an den meisten Schulen.'}
        </p>
      </div>
      <ToggleSwitch
        label="Ferienwochen überspringen"
        checked={rotation.skipHolidayWeeks}
        onChange={(skipHolidayWeeks) => onChange({ skipHolidayWeeks })}
      />
    </section>
  );
}

function SwitchOff({ rotation }: { rotation: WeekRotation }) {
  const [isAsking, setIsAsking] = useState(false);
  const disabling = useAction(useAppStore((state) => state.disableWeekRotation));
  if (!isAsking) {
    return (
      <Button variant="danger-soft" wide onClick={() => setIsAsking(true)}>
        A-/B-Wochen ausschalten
      </Button>
    );
  }
  return (
    <Notice kind="warning" isAnswer title="Welche Woche soll dein normaler Stundenplan werden?">
      Die Stunden der anderen Wochen werden gelöscht. Das lässt sich nicht rückgängig machen.
      <div className="mt-3 flex flex-wrap gap-2">
        {rotation.weeks.map(({ id, name }) => (
          <Button key={id} size="sm" disabled={disabling.busy} onClick={() => disabling.run(id)}>
            Woche {name} behalten
          </Button>
        ))}
        <Button size="sm" autoFocus onClick={() => setIsAsking(false)}>
          Abbrechen
        </Button>
        <SaveFailure error={disabling.error} />
      </div>
    </Notice>
  );
}

/** A week may be in the pattern several times, so only its position identifies an entry. */
function positionsOf({ pattern }: WeekRotation) {
  return pattern.map((weekId, position) => ({ weekId, position }));
}
