import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { SupabaseClient } from '@supabase/supabase-js';
import { listFolder } from '../backend/functions/folders.ts';

const BUCKETS = ['avatars', 'photos', 'social-photos'];

/** What the procedure `pupil_data` returns. */
interface PupilData {
  /** Null if there is no account with this address. */
  id: string | null;
  feedback: unknown[];
}

/** Writes everything that is stored about a pupil into a folder. */
export async function exportPupil(
  admin: SupabaseClient,
  email: string,
  folder: string,
): Promise<void> {
  const data = await readData(admin, email);
  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, 'data.json'), JSON.stringify(data, null, 2));
  for (const bucket of data.id ? BUCKETS : []) {
    for (const { name } of await listFolder(admin, bucket, data.id as string)) {
      const file = await admin.storage.from(bucket).download(`${data.id}/${name}`);
      if (file.error) throw file.error;
      mkdirSync(join(folder, bucket), { recursive: true });
      writeFileSync(join(folder, bucket, name), await file.data.bytes());
    }
  }
}

/**
 * Deletes the account with all rows and files, and the pupil's feedback. Reads none of it, since
 * others can have sent the pupil more than one answer can hold.
 */
export async function deletePupil(admin: SupabaseClient, email: string): Promise<void> {
  let userId: string | null = null;
  let feedbackCount = 0;
  while (true) {
    const { data } = await admin.rpc('delete_feedback_of', { p_email: email }).throwOnError();
    userId = data.id;
    feedbackCount += data.deleted;
    if (data.deleted === 0) break;
  }
  if (!userId && feedbackCount === 0) throw nothingStored(email);
  if (!userId) return;
  const { error } = await admin.functions.invoke('delete-account', { body: { userId } });
  if (error) throw error;
}

async function readData(admin: SupabaseClient, email: string): Promise<PupilData> {
  const { data } = await admin.rpc('pupil_data', { p_email: email }).throwOnError();
  if (!data.id && data.feedback.length === 0) throw nothingStored(email);
  return data;
}

function nothingStored(email: string): Error {
  return new Error(
    `Nothing is stored about a pupil with the address ${email}. If it is a parent's, see "When a parent writes" in OPERATING.md.`,
  );
}
