import type { SupabaseClient } from '@supabase/supabase-js';
import { readPages } from './readRows.ts';

/** The files of a pupil's folder. */
export function listFolder(admin: SupabaseClient, bucket: string, folder: string) {
  return readPages((from, to) =>
    admin.storage.from(bucket).list(folder, { limit: to - from + 1, offset: from }),
  );
}
