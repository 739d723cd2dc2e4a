import './plannerPage.css';
import { ListTodo } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { holidayWeekOf } from '#/data/calendar/dayResolution.ts';
import { isCancelledLesson } from '#/data/calendar/dayTimeline.ts';
import { lessonsText } from '#/data/calendar/lessonCount.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { type TabOption, TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { type Plan, planDays } from '../days/plan.ts';
import { MonthGrid } from '../month/MonthGrid.tsx';
import {
  findExamWave,
  firstOfMonth,
  type MonthKey,
  monthTitle,
  pendingTestsOfMonth,
  shortMonthName,
} from '../month/months.ts';
import { PlannerTasksColumn } from '../tasks/PlannerTasksColumn.tsx';
import { useShowTasksStore } from '../tasks/useShowTasksStore.ts';
import { useTaskDrag } from '../tasks/useTaskDrag.tsx';
import { WeekPager } from '../week/WeekPager.tsx';
import { isoWeekNumber, mondayAt, schoolWeekText, weekName } from '../week/weeks.ts';
import { PeriodStepper, TodayButton } from './PeriodStepper.tsx';
import { TimetableActionsButton } from './TimetableActionsButton.tsx';
import type { PlannerCommands } from './usePlannerDialogs.ts';
import type { ShownPeriod } from './useShownPeriod.ts';

export type WideView = 'woche' | 'monat';

const PLANNER_VIEW_OPTIONS: TabOption<WideView>[] = [
  { value: 'woche', label: 'Woche' },
  { value: 'monat', label: 'Monat' },
];

interface WidePlannerProps {
  plan: Plan;
  commands: PlannerCommands;
  period: ShownPeriod;
  view: WideView;
  onViewChange: (view: WideView) => void;
}

/** The week or the month, beside the tasks that can be dragged onto its days. */
export function WidePlanner(props: WidePlannerProps) {
  const { plan, commands, period, view, onViewChange } = props;
  const isWeek = view === 'woche';
  return (
    <PageLayout
      className="planner-page"
      contentClassName="flex min-h-0 flex-1 flex-col"
      title={isWeek ? 'Wochenplan' : 'Monatsplan'}
      subtitle={
        // A second line would change the height of the pager while the pupil pages.
        <span className="cut block">
          {isWeek ? weekLine(plan, period.monday) : <MonthLine month={period.month} />}
        </span>
      }
      actions={
        <div className="flex items-center gap-2 lg:gap-4">
          {isWeek ? <WeekNavigation {...period} /> : <MonthNavigation {...period} />}
          <TabSwitch
            size="sm"
            layoutId="planen-view-toggle"
            options={PLANNER_VIEW_OPTIONS}
            value={view}
            onChange={onViewChange}
          />
          <TasksSwitch />
          <TimetableActionsButton commands={commands} />
        </div>
      }
    >
      <PlanAndTasks {...props} />
    </PageLayout>
  );
}

function PlanAndTasks({ plan, commands, period, view }: WidePlannerProps) {
  const showTasks = useShowTasksStore((state) => state.showTasks);
  const { drag, hoverTs, floatingCard } = useTaskDrag();
  const common = { plan, actions: commands, dragHoverTs: hoverTs };
  return (
    <div className="planner-columns">
      {view === 'woche' ? (
        <WeekPager {...common} monday={period.monday} onMondayChange={period.setMonday} />
      ) : (
        <MonthGrid {...common} isWide month={period.month} onMonthChange={period.setMonth} />
      )}
      {showTasks && (
        <section className="planner-tasks" aria-label="Aufgaben">
          <h2 className="vh">Aufgaben</h2>
          <PlannerTasksColumn
            today={plan.today}
            drag={drag}
            onOpen={commands.onOpenTask}
            onNew={commands.onNewTask}
          />
        </section>
      )}
      {floatingCard}
    </div>
  );
}

function weekLine(plan: Plan, monday: number): string {
  const date = new Date(monday);
  const lessons = planDays(plan, monday, 5)
    .flatMap(({ dayLessons }) => dayLessons)
    .filter((lesson) => !isCancelledLesson(lesson));
  const content = holidayWeekOf(plan.holidays, date)?.name ?? lessonsText(lessons);
  return `${schoolWeekText(monday)} · KW\u00a0${isoWeekNumber(date)} · ${content}`;
}

function MonthLine({ month }: { month: MonthKey }) {
  const grades = useAppStore((state) => state.grades);
  const tests = pendingTestsOfMonth(grades, month);
  const wave = findExamWave(tests);
  return (
    <>
      {monthTitle(month)}
      {tests.length > 0 && ' · '}
      {tests.length > 0 && <b>{countOf(tests.length, 'Prüfung', 'Prüfungen')}</b>}
      {wave && ` · Prüfungswelle ${wave}`}
    </>
  );
}

// The controls end at the right edge of the page. "Heute" is on the left of the arrows, so that the
// arrows stay under the pointer when "Heute" appears.

function WeekNavigation({ monday, setMonday, isThisWeek }: ShownPeriod) {
  return (
    <>
      {!isThisWeek && <TodayButton onClick={() => setMonday(null)} />}
      <PeriodStepper unit="week" onStep={(by) => setMonday(mondayAt(monday, by))}>
        <b className="planner-period">{weekName(monday, isThisWeek)}</b>
      </PeriodStepper>
    </>
  );
}

function MonthNavigation({ month, setMonth, isThisMonth }: ShownPeriod) {
  const first = firstOfMonth(month);
  return (
    <>
      {!isThisMonth && <TodayButton onClick={() => setMonth(null)} />}
      <PeriodStepper unit="month" onStep={(by) => setMonth(month + by)}>
        <b className="planner-period">
          {shortMonthName(first)} {first.getFullYear()}
        </b>
      </PeriodStepper>
    </>
  );
}

function TasksSwitch() {
  const { showTasks, toggleShowTasks } = useShowTasksStore();
  return (
    <Button
      size="sm"
      variant={showTasks ? 'soft' : 'plain'}
      icon={<ListTodo />}
      aria-pressed={showTasks}
      aria-label={showTasks ? 'Aufgaben ausblenden' : 'Aufgaben einblenden'}
      title={
        showTasks
          ? 'Aufgaben-Spalte ausblenden (Plan in voller Breite)'
          : 'Aufgaben-Spalte einblenden'
      }
      onClick={toggleShowTasks}
    >
      <span className="max-lg:hidden">Aufgaben</span>
    </Button>
  );
}
