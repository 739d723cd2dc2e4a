import type { BackendClient } from '../backend.ts';
import { db } from '../database.ts';
import { isOnboardingRestarted } from '../onboardingRestart.ts';
import { sameContent } from '../sameContent.ts';
import type { AppSettings } from '../settings.ts';
import { mergeSettings } from './merge.ts';
import type { TableResult } from './pull.ts';
import { pushSettings } from './settingsPush.ts';
import { SETTINGS_KEY } from './syncQueue.ts';

interface SettingsRow {
  data: AppSettings;
  updated_at: string | null;
  server_updated_at?: string;
}

/** Brings the settings of device and cloud together; with `since`, only if the cloud's are newer. */
export async function pullSettings(
  backend: BackendClient,
  userId: string,
  since?: string,
): Promise<TableResult> {
  const columns = since ? 'data, updated_at, server_updated_at' : 'data, updated_at';
  const rows = backend.from('user_settings').select(columns).eq('user_id', userId);
  const { data, error } = await (since ? rows.gt('server_updated_at', since) : rows)
    .maybeSingle()
    .overrideTypes<SettingsRow, { merge: false }>();
  if (error) {
    console.warn('sync settings read error', error.message);
    return { count: 0, changed: false, ok: false };
  }

  const changed = (data || !since) && (await mergeIntoSettings(data, userId));
  return {
    count: data ? 1 : 0,
    changed: Boolean(changed),
    ok: true,
    newestStamp: data?.server_updated_at,
  };
}

/** Answers whether the settings of this device are different now. */
async function mergeIntoSettings(row: SettingsRow | null, userId: string): Promise<boolean> {
  if (isOnboardingRestarted()) return false;
  let changed = false;
  const toUpload = await db.transaction('rw', db.settings, db.syncQueue, async () => {
    // Settings that wait to be sent are the newest.
    if (await db.syncQueue.get(SETTINGS_KEY)) return null;
    const local = await db.settings.get('app');
    const merge = mergeSettings(local, row?.data, Date.parse(row?.updated_at ?? '') || 0);
    const { toApplyLocal } = merge;
    if (toApplyLocal && !sameContent(toApplyLocal, local)) {
      await db.settings.put(toApplyLocal);
      changed = true;
    }
    return merge.toUpload;
  });
  if (toUpload) await pushSettings(toUpload, userId);
  return changed;
}
