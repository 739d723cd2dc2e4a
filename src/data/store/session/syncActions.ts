import { now } from '../../base/clock.ts';
import { isBackendConfigured } from '../../clients/backend.ts';
import { db } from '../../clients/database.ts';
import { noteReplacement, pendingReplacement } from '../../device/pendingReplacement.ts';
import {
  noteInCloud,
  noteIncomplete,
  noteReturning,
  noteUnsentRecords,
} from '../../device/plannerOwner.ts';
import { hasUncheckedImport, noteUncheckedImport } from '../../device/uncheckedImport.ts';
import { readAccountState } from '../../sync/accountState.ts';
import {
  replaceCloudData,
  stopIgnoringDeletions,
  type WipeCounts,
  wasEmptiedElsewhere,
  wipeCloudData,
} from '../../sync/cloudCopy.ts';
import { unsubscribeSyncChannels } from '../../sync/liveChannel.ts';
import { forgetPulls, hasPulledAll, pullAndMergeAll, pullsEnded } from '../../sync/pull.ts';
import { flushSyncQueue } from '../../sync/push.ts';
import {
  forgetRefusals,
  holdsRefusedRecords,
  largeRecordTitle,
} from '../../sync/refusedRecords.ts';
import { waitingTables } from '../../sync/syncQueue.ts';
import { sendSelection } from '../actions/schoolSelectionActions.ts';
import { continueLastYear } from '../actions/schoolYearActions.ts';
import { reactions } from '../core/reactions.ts';
import { getState, setState } from '../core/state.ts';
import { attachLiveSync } from './liveSync.ts';
import { syncSchoolSelection } from './schoolSelectionSync.ts';
import { leaveEmptiedAccount } from './session.ts';
import { createSyncRetry, type SyncRetry } from './syncRetry.ts';

/** The automatic synchronisation of one sign-in. */
interface AutoSync {
  userId: string;
  started: Promise<void>;
  /** Whether the latest sync found the account emptied on another device. Then nothing is sent. */
  isEmptied: Promise<boolean>;
  retry: SyncRetry;
}

let autoSync: AutoSync | null = null;
let replacing: Promise<boolean> | null = null;

export const syncActions = {
  /** Resolves after the first sync. A second call returns the same promise. */
  startAutoSync(): Promise<void> {
    const userId = getState().authUser?.id;
    if (!userId || !isBackendConfigured) return Promise.resolve();
    if (autoSync?.userId === userId) return autoSync.started;
    getState().stopAutoSync();

    const run: AutoSync = {
      userId,
      started: Promise.resolve(),
      isEmptied: Promise.resolve(false),
      retry: createSyncRetry(async () => {
        // Shared homework that could not be sent has waited for a successful sync, too.
        if ((await synchronise(true)) !== null) void getState().refreshFriendTasks();
      }),
    };
    autoSync = run;
    run.started = begin(run);
    return run.started;
  },

  stopAutoSync(): void {
    if (autoSync) reactions.syncStopped();
    autoSync?.retry.stop();
    autoSync = null;
    void unsubscribeSyncChannels();
    setState({ liveSync: 'off' });
  },

  /** Sends the changes in the queue. Never fails: unsent changes are tried again later. */
  async sendChanges(): Promise<void> {
    const userId = getState().authUser?.id;
    if (!userId || (await autoSync?.isEmptied.catch(() => false))) return;
    const isSent = await flushSyncQueue(userId).catch(() => false);
    setState({ largeRecord: await largeRecordTitle() });
    if (!isSent && getState().authUser?.id === userId) noteFailure();
  },

  /** Sends everything that is newer on the device, and fetches what is newer in the account. */
  async syncNow(): Promise<void> {
    await synchronise(false);
  },

  /** Sends the refused records again with new ids, as another account has the old ones. */
  async takeOverRefused(): Promise<void> {
    const userId = getState().authUser?.id;
    if (!userId) return;
    const { takeOverRecords } = await import('../../services/joinPlannersService.ts');
    await takeOverRecords(userId);
    forgetRefusals();
    await synchronise(false);
  },

  /** Returns whether the account contains data. `wantsDelta` fetches only what has changed. */
  async pullFromCloud(wantsDelta = false): Promise<boolean> {
    return (await synchronise(wantsDelta)) ?? false;
  },

  /**
   * Makes the account contain exactly what this device has. Call `pullFromCloud` before you change
   * the records here: otherwise, what other devices have just added is lost.
   */
  async replaceCloud(): Promise<boolean> {
    const userId = getState().authUser?.id;
    if (!userId || !isBackendConfigured) return false;
    return (await holdsAll(userId)) && startReplacement(userId);
  },

  /** Empties the account and signs out; null when that failed. */
  async wipeCloud(): Promise<WipeCounts | null> {
    const userId = getState().authUser?.id;
    if (!userId || !isBackendConfigured) return null;
    // Until then, the account may have the only copy of the planner.
    if (!(await holdsAll(userId))) return null;
    getState().stopAutoSync();
    setState({ syncStatus: 'syncing' });
    try {
      // A pull also uploads what the account lacks, so it would restore what the wipe deletes.
      await pullsEnded();
      // The live channel may have missed changes of which the account has the only copy.
      const { ok } = await pullAndMergeAll(userId, true);
      await getState().load();
      if (!ok) throw new Error('Der Cloud-Stand konnte nicht vollständig gelesen werden.');
      const counts = await wipeCloudData(userId);
      noteUnsentRecords(true);
      // So that the next sign-in on this device uploads the planner again, unless the account has got
      // another one by then.
      noteInCloud(false);
      noteReturning(userId);
      setState({ syncStatus: 'idle', lastSyncedAt: null });
      await getState().signOut();
      return counts;
    } catch (error) {
      console.warn('wipeCloud fehlgeschlagen:', error);
      setState({ syncStatus: 'error' });
      noteInCloud(false);
      // The pupil is still signed in, so a sync restores the records that were already deleted.
      void getState().startAutoSync();
      return null;
    }
  },
};

async function begin(run: AutoSync): Promise<void> {
  setState({ liveSync: 'connecting', hasRefusedRecords: false });
  forgetPulls();
  forgetRefusals();
  const isInStep = (await synchronise(false)) !== null;
  if (autoSync !== run) return;
  // Only after the sync: if a wipe failed, only this device still had the deleted records.
  stopIgnoringDeletions();
  if (isInStep) reactions.republishTimetable();
  void getState().repeatSchoolMove();
  await attachLiveSync(run.userId);
}

/** The backend refuses imported records whose ids belong to another account. */
async function renewRefusedIds(userId: string): Promise<void> {
  if (!hasUncheckedImport()) return;
  const { offerImport, renewIds } = await import('../../services/foreignIdService.ts');
  const refusedIds = await offerImport(userId);
  // When another account has signed in meanwhile, the backend has refused everything.
  if (getState().authUser?.id !== userId) throw new Error('Das Konto wurde inzwischen gewechselt.');
  if (refusedIds.length > 0) {
    await renewIds(refusedIds, userId);
    await getState().load();
  }
  noteUncheckedImport(false);
}

/** Whether the device has everything that the account contains, after another pull if necessary. */
async function holdsAll(userId: string): Promise<boolean> {
  await autoSync?.started;
  if (!hasPulledAll(userId)) await synchronise(false);
  return hasPulledAll(userId);
}

function startReplacement(userId: string): Promise<boolean> {
  replacing = replaceWithDevice(userId).finally(() => {
    replacing = null;
  });
  return replacing;
}

async function replaceWithDevice(userId: string): Promise<boolean> {
  setState({ syncStatus: 'syncing' });
  try {
    await pullsEnded();
    await renewRefusedIds(userId);
    await replaceCloudData(userId, pendingReplacement(userId)?.since);
    noteReplacement(null);
    forgetRefusals();
    await getState().load();
    await sendSelection(now());
    setState({ syncStatus: 'idle', lastSyncedAt: now(), hasRefusedRecords: false });
    return true;
  } catch (error) {
    console.warn('replaceCloud fehlgeschlagen:', error);
    noteFailure();
    return false;
  }
}

/** Returns whether the account contains any data, or null when the sync was not completed. */
async function synchronise(wantsDelta: boolean): Promise<boolean | null> {
  // A pull would restore records that `replaceCloud` is deleting.
  if (replacing) await replacing;
  const userId = getState().authUser?.id;
  if (!userId) return null;
  setState({ syncStatus: 'syncing' });
  try {
    const asking = readAccountState();
    const isEmptied = asking.then((state) => wasEmptiedElsewhere(userId, state));
    if (autoSync) autoSync.isEmptied = isEmptied;
    if (await isEmptied) return await endSync();
    // A replacement was interrupted, perhaps because the page was closed.
    const isReplacing = !hasPulledAll(userId) && pendingReplacement(userId) !== null;
    if (isReplacing && !(await startReplacement(userId))) return null;
    const isSending = isReplacing || (await waitingTables()).size > 0;
    await flushSyncQueue(userId);
    if (!wantsDelta || !hasPulledAll(userId)) await renewRefusedIds(userId);
    // A replacement may have begun meanwhile.
    while (replacing) await replacing;
    // This account's data must not get into the planner of a pupil who has signed in since.
    if (getState().authUser?.id !== userId) {
      setState({ syncStatus: 'idle' });
      return null;
    }
    const state = isSending ? await readAccountState() : await asking;
    // Another device may have emptied the account while this one was sending.
    if (isSending && (await wasEmptiedElsewhere(userId, state))) return await endSync();
    const { accountHasData, ok } = await pullAndMergeAll(userId, wantsDelta, state);
    // Loads even if the pull brought nothing new: another tab may have stored the changes before.
    await getState().load();
    if (!ok) throw new Error('Der Cloud-Stand konnte nicht vollständig gelesen werden.');
    noteIncomplete(false);
    await flushSyncQueue(userId);
    // A year that still waits has records that still wait, too: other devices must not show it yet.
    const areYearsSent = !(await waitingTables()).has('school_years');
    if (areYearsSent) await syncSchoolSelection(undefined, state?.school);
    await continueLastYear();
    if (!(await flushSyncQueue(userId))) throw new Error('Nicht alles wurde hochgeladen.');
    const hasRefusedRecords = await holdsRefusedRecords();
    const largeRecord = await largeRecordTitle();
    if (getState().authUser?.id === userId) {
      autoSync?.retry.reset();
      noteUnsentRecords(hasRefusedRecords || largeRecord !== null);
      noteInCloud(Boolean((await db.settings.get('app'))?.onboarded));
      setState({ syncStatus: 'idle', lastSyncedAt: now(), hasRefusedRecords, largeRecord });
      if (state?.has_google_tasks) reactions.followTaskLists();
    }
    return accountHasData;
  } catch (error) {
    console.warn('Abgleich fehlgeschlagen:', error);
    noteFailure();
    return null;
  }
}

async function endSync(): Promise<null> {
  setState({ syncStatus: 'idle' });
  await leaveEmptiedAccount();
  return null;
}

function noteFailure(): void {
  setState({ syncStatus: 'error' });
  autoSync?.retry.plan();
}
