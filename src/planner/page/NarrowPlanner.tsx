import './plannerPage.css';
import { CalendarDays, ListTodo, Table2 } from 'lucide-react';
import { Activity } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { Spoken } from '#/shell/kit/Spoken.tsx';
import { PlannerAgenda } from '../agenda/PlannerAgenda.tsx';
import { WeekTable } from '../agenda/WeekTable.tsx';
import type { Plan } from '../days/plan.ts';
import { MonthGrid } from '../month/MonthGrid.tsx';
import { monthTitle } from '../month/months.ts';
import { PlannerTasksColumn } from '../tasks/PlannerTasksColumn.tsx';
import { useHomeworkOffers } from '../tasks/useHomeworkOffers.ts';
import { mondayAt, schoolWeekText, weekName } from '../week/weeks.ts';
import { PeriodStepper, TodayButton } from './PeriodStepper.tsx';
import { TimetableActionsButton } from './TimetableActionsButton.tsx';
import type { PlannerCommands, PlannerList } from './usePlannerDialogs.ts';
import type { ShownPeriod } from './useShownPeriod.ts';

interface NarrowPlannerProps {
  plan: Plan;
  commands: PlannerCommands;
  period: ShownPeriod;
  list: PlannerList | null;
  showsMonth: boolean;
  onShowsMonthChange: (showsMonth: boolean) => void;
}

/** The agenda or the month; the timetable and the tasks open as sheets. */
export function NarrowPlanner(props: NarrowPlannerProps) {
  const { plan, commands, list, showsMonth, onShowsMonthChange } = props;
  const offerCount = useHomeworkOffers(plan.today).length;
  return (
    <PageLayout
      hideHeader
      title="Planen"
      className="planner-page"
      contentClassName="flex min-h-0 flex-1 flex-col"
    >
      <div className="planner-modes">
        <Button
          className="planner-mode"
          icon={<Table2 />}
          onClick={() => commands.showList('timetable')}
        >
          Stundenplan
        </Button>
        <Button
          className="planner-mode"
          icon={<ListTodo />}
          onClick={() => commands.showList('tasks')}
        >
          Aufgaben
          {offerCount > 0 && (
            <Spoken name={`, ${offerCount} von Mitschülern`}>
              <Badge variant="count">{offerCount}</Badge>
            </Spoken>
          )}
        </Button>
        <Button
          className="planner-mode"
          icon={<CalendarDays />}
          aria-pressed={showsMonth}
          onClick={() => onShowsMonthChange(!showsMonth)}
        >
          <Spoken name="Monatsansicht">Monat</Spoken>
        </Button>
      </div>
      <Activity mode={showsMonth ? 'hidden' : 'visible'}>
        <PlannerAgenda plan={plan} actions={commands} />
      </Activity>
      {showsMonth && <MonthMode {...props} />}
      <TimetableSheet {...props} />
      <ModalDialog
        open={list === 'tasks'}
        onClose={() => commands.showList(null)}
        title="Aufgaben"
        dialogLabel="Aufgabenliste"
      >
        <PlannerTasksColumn
          fullText
          today={plan.today}
          onOpen={commands.onOpenTask}
          onNew={commands.onNewTask}
        />
      </ModalDialog>
    </PageLayout>
  );
}

function MonthMode({ plan, commands, period }: NarrowPlannerProps) {
  const { month, setMonth, isThisMonth } = period;
  return (
    <div className="grid min-h-[420px] flex-1 grid-cols-1 grid-rows-[auto_minmax(0,1fr)] gap-[10px] pb-[calc(var(--capture-space)+8px)]">
      <PeriodStepper unit="month" onStep={(by) => setMonth(month + by)}>
        <div className="flex items-center gap-2.5">
          <h2 className="on-page text-lg">{monthTitle(month)}</h2>
          {!isThisMonth && <TodayButton onClick={() => setMonth(null)} />}
        </div>
      </PeriodStepper>
      <MonthGrid
        plan={plan}
        actions={commands}
        isWide={false}
        month={month}
        onMonthChange={setMonth}
      />
    </div>
  );
}

function TimetableSheet({ plan, commands, period, list }: NarrowPlannerProps) {
  const { monday, setMonday, isThisWeek } = period;
  return (
    <ModalDialog
      open={list === 'timetable'}
      onClose={() => commands.showList(null)}
      title="Stundenplan"
      maxWidth="44rem"
      // A fixed height, so that the arrows do not move when a week has no lessons.
      contentClassName="grow-0 basis-136"
      headerRight={<TimetableActionsButton commands={commands} />}
    >
      <PeriodStepper unit="week" onStep={(by) => setMonday(mondayAt(monday, by))}>
        <Button className="shrink" size="sm" variant="text" onClick={() => setMonday(null)}>
          <Spoken name={isThisWeek ? 'Diese Woche' : 'Zurück zu dieser Woche'}>
            {weekName(monday, isThisWeek)}{' '}
            <span className="small inline-block font-normal">{schoolWeekText(monday)}</span>
          </Spoken>
        </Button>
      </PeriodStepper>
      <WeekTable
        plan={plan}
        actions={commands}
        monday={monday}
        onLeave={() => commands.showList(null)}
      />
    </ModalDialog>
  );
}
