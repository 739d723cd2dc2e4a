import { sameContent } from '../base/sameContent.ts';
import type { BackendClient } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { isOnboardingRestarted } from '../device/onboardingRestart.ts';
import type { AppSettings } from '../model/settings.ts';
import type { TableResult } from './cloudRead.ts';
import { mergeSettings } from './merge.ts';
import { inTurn } from './push.ts';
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
  // In turn with the sends, lest settings that are sent meanwhile are undone by the older answer.
  const { result, toUpload } = await inTurn('user_settings', async () => {
    const { data: row, error } = await readSettingsRow(backend, userId, since);
    if (error) console.warn('sync settings read error', error.message);
    const takesPart = !error && (row || !since) && !isOnboardingRestarted();
    return {
      result: { count: row ? 1 : 0, ok: !error, newestStamp: row?.server_updated_at },
      toUpload: takesPart ? await mergeIntoSettings(row) : null,
    };
  });
  if (toUpload) await pushSettings(toUpload, userId);
  return result;
}

function readSettingsRow(backend: BackendClient, userId: string, since: string | undefined) {
  const columns = since ? 'data, updated_at, server_updated_at' : 'data, updated_at';
  const rows = backend.from('user_settings').select(columns).eq('user_id', userId);
  return (since ? rows.gt('server_updated_at', since) : rows)
    .maybeSingle()
    .overrideTypes<SettingsRow, { merge: false }>();
}

/** Answers the settings that the cloud has to get, if any. */
function mergeIntoSettings(row: SettingsRow | null): Promise<AppSettings | null> {
  return db.transaction('rw', db.settings, db.syncQueue, async () => {
    // Settings that wait to be sent are the newest.
    if (await db.syncQueue.get(SETTINGS_KEY)) return null;
    const local = await db.settings.get('app');
    const pushedAt = Date.parse(row?.updated_at ?? '') || 0;
    const { toApplyLocal, toUpload } = mergeSettings(local, row?.data, pushedAt);
    if (toApplyLocal && !sameContent(toApplyLocal, local)) await db.settings.put(toApplyLocal);
    return toUpload;
  });
}
