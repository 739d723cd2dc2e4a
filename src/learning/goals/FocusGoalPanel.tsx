import { formatDurationMs } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useAppStore } from '#/data/store/store.ts';
import { studyDayKey } from '#/data/study/studyPeriods.ts';
import { studiedTimeText } from '#/data/study/studyTotals.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { DateInput } from '#/shell/kit/DateInput.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { Stepper } from '#/shell/kit/Stepper.tsx';
import {
  endOfDayFromKey,
  FOCUS_GOAL_STEP_MINUTES,
  type FocusGoalEntry,
  focusGoalProgress,
  goalDayBars,
} from './focusGoals.ts';

interface FocusGoalPanelProps {
  goal: FocusGoalEntry;
  color: string;
  onStepMinutes: (step: number) => void;
  onSetDeadline: (deadline: number) => void;
}

export function FocusGoalPanel({ goal, color, onStepMinutes, onSetDeadline }: FocusGoalPanelProps) {
  const sessions = useAppStore((state) => state.focusSessions);
  const today = useToday();
  const progress = focusGoalProgress(sessions, goal, today);
  const { overdue } = progress;

  return (
    <div className="tone grid grid-cols-1 gap-5" style={{ '--tone': color }}>
      <div className="grid grid-cols-1 gap-3 min-[380px]:grid-cols-[auto_minmax(0,1fr)]">
        <FormField label="Zielzeit">
          <Stepper
            lessLabel="30 Minuten weniger"
            moreLabel="30 Minuten mehr"
            onLess={() => onStepMinutes(-FOCUS_GOAL_STEP_MINUTES)}
            onMore={() => onStepMinutes(FOCUS_GOAL_STEP_MINUTES)}
          >
            <span className="block w-22">{formatDurationMs(progress.goalMs)}</span>
          </Stepper>
        </FormField>
        <FormField label="Frist">
          <DateInput
            required
            value={studyDayKey(goal.deadline)}
            min={studyDayKey(today)}
            onChange={(day) => onSetDeadline(endOfDayFromKey(day))}
          />
        </FormField>
      </div>
      <dl className="well flex justify-between gap-3 px-4 py-3">
        <Figure label="Noch zu lernen" value={formatDurationMs(progress.remMs)} />
        <Figure label="Pro Tag" value={overdue ? '–' : formatDurationMs(progress.perDayMs)} />
        <Figure
          label="Verbleibend"
          value={overdue ? 'abgelaufen' : countOf(progress.daysLeft, 'Tag', 'Tage')}
        />
      </dl>
      <div>
        <p className="small mb-2 flex justify-between gap-3">
          <span>
            Bereits gelernt: <b className="text-strong">{studiedTimeText(progress.doneMs)}</b>
          </span>
          <span>Ziel {formatDurationMs(progress.goalMs)}</span>
        </p>
        <ProgressBar percent={progress.barPct} label="Bereits gelernt" />
      </div>
      <DayBars days={goalDayBars(sessions, goal, today)} />
    </div>
  );
}

function Figure({ label, value }: { label: string; value: string }) {
  return (
    <div>
      <dt className="small">{label}</dt>
      <dd className="head num text-lg">{value}</dd>
    </div>
  );
}

function DayBars({ days }: { days: ReturnType<typeof goalDayBars> }) {
  return (
    <ul className="grid grid-cols-7 items-end gap-2" aria-label="Die letzten sieben Tage">
      {days.map(({ label, min, heightPct }) => (
        <li key={label} className="small num grid gap-1 text-center">
          {min > 0 && <b className="font-semibold text-strong">{min}m</b>}
          <i
            className={classNames('rounded-[5px]', min > 0 ? 'bg-tone-mark' : 'bg-well-strong')}
            style={{ height: Math.max(3, heightPct * 0.3) }}
          />
          {label}
        </li>
      ))}
    </ul>
  );
}
