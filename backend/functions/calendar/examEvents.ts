import type { ICalEventData } from 'ical-generator';
import * as v from 'valibot';
import { gradeKindLabel, kindNames, taskKindLabel } from '../../../src/data/model/kindLabel.ts';
import { normalizeSettings } from '../../../src/data/model/normalizeSettings.ts';
import { EXAM_KIND } from '../../../src/data/reminders/recordReminders.ts';
import { daysAfter } from '../ai/calendar.ts';
import type { FunctionContext } from '../context.ts';
import { Moment, readActiveYear, readRecords } from '../readRows.ts';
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
  const [{ data: settings }, year, subjects, grades, tasks] = await Promise.all([
    admin.from('user_settings').select('data').eq('user_id', userId).maybeSingle().throwOnError(),
    readActiveYear(admin, userId),
    readSubjects(admin, userId),
    readRecords(admin, userId, 'grades', PendingGrade),
    readRecords(admin, userId, 'tasks', OpenTest),
  ]);
  const names = kindNames(normalizeSettings(settings?.data), year);
  const exams = [
    ...grades.map((grade) => ({
      ...grade,
      id: eventId('grade', grade.id),
      kindLabel: gradeKindLabel(grade.kind, names),
    })),
    ...tasks.map((task) => ({
      ...task,
      id: eventId('task', task.id),
      date: task.dueDate,
      kindLabel: taskKindLabel(task.kind, names),
    })),
  ];
  return exams.map(({ id, subjectId, title, kindLabel, date }) => {
    const day = schoolDayOf(date);
    const name = title || kindLabel;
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
