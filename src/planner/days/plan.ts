import { addDays } from '#/data/base/dates.ts';
import type { DayResolution, DayResolver } from '#/data/calendar/dayResolution.ts';
import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type { Absence, Holiday, Subject } from '#/data/model/records.ts';
import { type DayItems, NO_ITEMS, type PlannerDeadline } from './dayItems.ts';

const NO_ABSENCES: Absence[] = [];

/** What every view of the planner shows. Days are local midnights. */
export interface Plan {
  today: number;
  subjById: ReadonlyMap<string | undefined, Subject>;
  holidays: Holiday[];
  resolveDay: DayResolver;
  deadlinesByDay: DayItems;
  absencesByDay: Map<number, Absence[]>;
}

/** What taps and long presses do, the same in every view. */
export interface PlanActions {
  onOpenDay: (day: number) => void;
  onOpenLesson: (lesson: OverlaidLesson, day: number) => void;
  onEditLesson: (lesson: OverlaidLesson, day: number) => void;
  onOpenDeadline: (item: PlannerDeadline) => void;
  onOpenAbsence: (absence: Absence, day: number) => void;
  onToggleTask: (taskId: string) => Promise<void>;
}

export interface PlanViewProps {
  plan: Plan;
  actions: PlanActions;
}

/** The props of a memoised day component, which renders again only when one of them changes. */
export interface PlanDay extends DayResolution, Pick<Plan, 'subjById'> {
  day: number;
  isToday: boolean;
  items: PlannerDeadline[];
  absences: Absence[];
}

function planDay(plan: Plan, day: number): PlanDay {
  return {
    ...plan.resolveDay(day),
    day,
    isToday: day === plan.today,
    items: plan.deadlinesByDay.get(day) ?? NO_ITEMS,
    absences: plan.absencesByDay.get(day) ?? NO_ABSENCES,
    subjById: plan.subjById,
  };
}

/** `count` days, beginning with `first`. */
export function planDays(plan: Plan, first: number, count: number): PlanDay[] {
  return Array.from({ length: count }, (_, days) => planDay(plan, addDays(first, days).getTime()));
}
