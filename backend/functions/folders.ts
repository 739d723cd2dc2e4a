import type { SupabaseClient } from '@supabase/supabase-js';
import { readPages } from './readRows.ts';

/** If a job handled pupils one after another, it would take longer than a function may run. */
const PUPILS_AT_ONCE = 20;

/** The files of a pupil's folder. Without a folder, it returns the folders, one for each pupil. */
export function listFolder(admin: SupabaseClient, bucket: string, folder = '') {
  return readPages((from, to) =>
    admin.storage.from(bucket).list(folder, { limit: to - from + 1, offset: from }),
  );
}

/** Calls `work` with each pupil who has a folder. Throws at the end if it has failed for any. */
export async function forEachFolder(
  admin: SupabaseClient,
  bucket: string,
  work: (userId: string) => Promise<void>,
): Promise<void> {
  const pupils = await listFolder(admin, bucket);
  const failures: string[] = [];
  for (let first = 0; first < pupils.length; first += PUPILS_AT_ONCE) {
    const group = pupils.slice(first, first + PUPILS_AT_ONCE).map(async ({ name: userId }) => {
      await work(userId).catch((error) => failures.push(`${userId}: ${error.message}`));
    });
    await Promise.all(group);
  }
  if (failures.length > 0) {
    throw new Error(`${failures.length} of ${pupils.length} folders, such as ${failures[0]}`);
  }
}
