import * as v from 'valibot';
import { dayKeyToMs } from '../../../src/data/base/dates.ts';
import { OptionalText, orAbsent } from '../../../src/data/base/valueSchemas.ts';
import { kindNames } from '../../../src/data/model/kindLabel.ts';
import { normalizeSettings } from '../../../src/data/model/normalizeSettings.ts';
import type { Absence, Lesson, LessonChange } from '../../../src/data/model/records.ts';
import type { ReminderRecords } from '../../../src/data/reminders/recordReminders.ts';
import type { PushDevice } from '../push.ts';
import { fittingRecords, Moment, ownSchoolYear, YearRecord } from '../readRows.ts';
import { schoolDayOf } from '../schoolTime.ts';
import { AbsenceDays, LessonChangeRecord, LessonRecord } from '../timetable.ts';

/** Stored in `sent` for a reminder that no browser got. */
export const NOT_SENT = 0;

/** One of the planners that the procedure `planners_for_reminders` returns. */
export interface DuePlanner {
  userId: string;
  /** When it became due. */
  nextAt: number;
  /** By reminder key: when it was last sent, or `NOT_SENT`. */
  sent: Record<string, number>;
  devices: PushDevice[] | null;
  /** Unchecked, as clients wrote them; so are all fields below. */
  settings: {
    notifications: { enabled?: unknown } | null;
    weekRotation: unknown;
    region: unknown;
    schoolFinished: unknown;
    gradingConfig?: unknown;
  };
  schoolYears: unknown[] | null;
  subjects: unknown[] | null;
  tasks: unknown[] | null;
  grades: unknown[] | null;
  absences: unknown[] | null;
  /** Null unless the pupil wants reminders of lessons. */
  lessons: unknown[] | null;
  lessonChanges: unknown[] | null;
}

const Time = orAbsent(Moment);

const SubjectRecord = v.object({ id: v.string(), name: v.string(), room: OptionalText });
const TaskRecord = v.object({
  id: v.string(),
  schoolYearId: OptionalText,
  kind: v.string(),
  title: v.string(),
  subjectId: OptionalText,
  dueDate: Time,
  studyDeadline: Time,
  createdAt: v.fallback(Moment, 0),
});
const GradeRecord = v.object({
  id: v.string(),
  schoolYearId: OptionalText,
  kind: v.string(),
  title: OptionalText,
  subjectId: OptionalText,
  isPending: v.literal(true),
  date: Moment,
  studyDeadline: Time,
  createdAt: Time,
});
const AbsenceRecord = v.object({
  ...AbsenceDays.entries,
  id: v.string(),
  schoolYearId: OptionalText,
  kind: v.string(),
  status: v.string(),
  excuseDueDate: Time,
  createdAt: Time,
});

export interface PlannerRecords extends ReminderRecords {
  subjects: v.InferOutput<typeof SubjectRecord>[];
  absences: Absence[];
  year: YearRecord | undefined;
  lessons: Lesson[];
  /** Their dates are midnights of the server's zone, which the rules expect. */
  changes: LessonChange[];
}

export function readPlanner(planner: DuePlanner): PlannerRecords {
  const year = ownSchoolYear(fittingRecords(planner.schoolYears ?? [], YearRecord));
  const ofYear = <Schema extends v.GenericSchema<unknown, { schoolYearId?: string | null }>>(
    records: unknown[] | null,
    schema: Schema,
  ) =>
    fittingRecords(records ?? [], schema).filter(
      ({ schoolYearId }) => !year || (schoolYearId ?? year.id) === year.id,
    );

  const changes = fittingRecords(planner.lessonChanges ?? [], LessonChangeRecord);
  return {
    year,
    kindNames: kindNames(normalizeSettings(planner.settings), year),
    subjects: fittingRecords(planner.subjects ?? [], SubjectRecord),
    tasks: ofYear(planner.tasks, TaskRecord) as ReminderRecords['tasks'],
    grades: ofYear(planner.grades, GradeRecord) as ReminderRecords['grades'],
    absences: ofYear(planner.absences, AbsenceRecord) as Absence[],
    lessons: planner.settings.schoolFinished
      ? []
      : (ofYear(planner.lessons, LessonRecord) as Lesson[]),
    changes: changes.map((change) => ({ ...change, date: dayKeyToMs(schoolDayOf(change.date)) })),
  };
}
