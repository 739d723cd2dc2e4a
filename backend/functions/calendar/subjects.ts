import type { SupabaseClient } from '@supabase/supabase-js';
import * as v from 'valibot';
import { readRecords } from '../readRows.ts';

const SubjectRecord = v.object({
  id: v.string(),
  name: v.string(),
  room: v.nullish(v.string()),
  teacher: v.nullish(v.string()),
});

/** The user's subjects by their id. */
export async function readSubjects(admin: SupabaseClient, userId: string) {
  const subjects = await readRecords(admin, userId, 'subjects', SubjectRecord);
  return new Map(subjects.map((subject) => [subject.id, subject]));
}

/** Replaces special characters: clients choose the ids, which `ical-generator` does not escape. */
export function eventId(...parts: (string | number)[]): string {
  return `${parts.join('-').replace(/[^\w-]/g, '_')}@pultino`;
}
