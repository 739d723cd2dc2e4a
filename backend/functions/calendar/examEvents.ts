import type { ICalEventData } from 'ical-generator';
import * as v from 'valibot';
import { normalizeGradingConfig } from '../../../src/data/model/normalizeSettings.ts';
import { GRADE_KIND_LABELS } from '../../../src/data/model/schoolConstants.ts';
import { EXAM_KIND } from '../../../src/data/reminders/recordReminders.ts';
import { daysAfter } from '../ai/calendar.ts';
import type { FunctionContext } from '../context.ts';
import { Moment, readRecords } from '../readRows.ts';
import { schoolDayOf } from '../schoolTime.ts';
import { eventId, readSubjects } from './subjects.ts';

const EXAM_FIELDS = {
  id: v.string(),
  subjectId: v.nullish(v.string(), ''),
  title: v.nullish(v.string()),
  kind: v.string(),
};

const PendingGrade = v.object({ ...EXAM_FIELDS, isPending: v.literal(true), date: Moment });

const OpenTest = v.object({
  ...EXAM_FIELDS,
  kind: v.pipe(v.string(), v.regex(EXAM_KIND)),
  done: v.nullish(v.literal(false)),
  dueDate: Moment,
});

/** An all-day event for every announced test, stored as a pending grade or as an open task. */
export async function readExamEvents(
  { admin }: FunctionContext,
  userId: string,
): Promise<ICalEventData[]> {
  const [{ data: settings }, subjects, grades, tasks] = await Promise.all([
    admin.from('user_settings').select('data').eq('user_id', userId).maybeSingle().throwOnError(),
    readSubjects(admin, userId),
    readRecords(admin, userId, 'grades', PendingGrade),
    readRecords(admin, userId, 'tasks', OpenTest),
  ]);
  const { customKinds } = normalizeGradingConfig(settings?.data?.gradingConfig);
  const kindLabels = new Map([
    ...Object.entries(GRADE_KIND_LABELS),
    ...customKinds.map(({ id, label }) => [id, label] as const),
  ]);
  const exams = [
    ...grades.map((grade) => ({ ...grade, id: eventId('grade', grade.id) })),
    ...tasks.map((task) => ({ ...task, id: eventId('task', task.id), date: task.dueDate })),
  ];
  return exams.map(({ id, subjectId, title, kind, date }) => {
    const day = schoolDayOf(date);
    const name = title || kindLabels.get(kind) || 'Test';
    const subject = subjects.get(subjectId);
    return {
      id,
      allDay: true,
      start: day,
      end: daysAfter(day, 1),
      summary: subject ? `${subject.name}: ${name}` : name,
    };
  });
}
