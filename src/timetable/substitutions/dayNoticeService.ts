import * as v from 'valibot';
import { openBackend } from '#/data/clients/backend.ts';
import { noticesForGrade, type SchoolDayNotice } from './dayNotices.ts';

const Item = v.object({
  text: v.string(),
  scope: v.nullish(v.string(), null),
  grades: v.nullish(v.array(v.number()), null),
});

const Rows = v.array(
  v.object({
    ...Item.entries,
    id: v.string(),
    day: v.string(),
    source: v.string(),
    raw_notices: v.fallback(v.nullable(v.array(Item)), null),
  }),
);

/** The school's announcements for these days (YYYY-MM-DD) and this grade level, first day first. */
export async function fetchSchoolDayNotices(
  schoolId: string,
  dayKeys: string[],
  grade: number | null,
): Promise<SchoolDayNotice[]> {
  if (!schoolId || dayKeys.length === 0) return [];
  try {
    const backend = await openBackend();
    if (!backend) return [];
    const { data } = await backend
      .from('school_day_notices')
      .select('id, day, text, scope, source, grades, effect, raw_notices')
      .eq('school_id', schoolId)
      .in('day', dayKeys)
      .order('day')
      .throwOnError();
    return noticesForGrade(v.parse(Rows, data), grade);
  } catch (error) {
    console.warn('[dayNotices] konnten nicht geladen werden:', error);
    return [];
  }
}
