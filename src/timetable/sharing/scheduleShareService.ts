import { now } from '#/data/base/clock.ts';
import { DAY_MS, isoLocal } from '#/data/base/dates.ts';
import { type BackendClient, openBackend } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { readStored, removeStored, writeStored } from '#/data/device/deviceStorage.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { parentConsentOf, requireParentConsent } from '#/data/services/parentConsentService.ts';
import { NO_BACKEND_MESSAGE, signedIn, UNIQUE_VIOLATION } from '#/data/services/signedInService.ts';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { parseSchedulePayload } from './receivedPayload.ts';
import {
  generateScheduleCode,
  normalizeCode,
  SCHEDULE_CODE_LENGTH,
  SCHEDULE_SHARE_DAYS,
} from './scheduleCodes.ts';
import { buildSchedulePayload, type TimetableSource } from './schedulePayloadService.ts';

const SCHEDULE_CODE_MAX_TRIES = 6;
/** Stores the timetable that this device published last, with the day and the user. */
const PUBLISHED_KEY = 'pultino:published_schedule';

/** A timetable that anybody with the code can import. */
export interface ScheduleShare {
  code: string;
  payload: SchedulePayload;
  ownerUserId: string;
  expiresAt: number;
}

interface ShareRow {
  code: string;
  owner_user_id: string;
  payload: unknown;
  expires_at: string;
}

/** Stores the timetable under the pupil's code, or under a new one when there is none. */
export async function createOrRefreshShare(source: TimetableSource): Promise<ScheduleShare> {
  if (!(await openBackend())) throw new Error(NO_BACKEND_MESSAGE);
  const account = await signedIn();
  if (!account) throw new Error('Bitte erst in den Einstellungen anmelden.');
  const { backend, userId } = account;
  requireParentConsent(userId);

  const payload = await buildSchedulePayload(source);
  if (payload.lessons.length === 0) {
    throw new Error('Dein Stundenplan ist leer – leg erst Fächer und Stunden an.');
  }
  const share = { payload, ownerUserId: userId, expiresAt: now() + SCHEDULE_SHARE_DAYS * DAY_MS };
  const active = await getOwnActiveShare();
  const refreshed = active && { ...share, code: active.code };
  // Another device may have revoked the code since the lookup.
  if (refreshed && (await updateShare(backend, refreshed))) return refreshed;
  return insertShare(backend, share);
}

/** Fetches the timetable behind a code. `input` is the code as the pupil typed it. */
export async function fetchScheduleShare(input: string): Promise<ScheduleShare> {
  const backend = await openBackend();
  if (!backend) throw new Error(NO_BACKEND_MESSAGE);

  const code = normalizeCode(input);
  if (code.length !== SCHEDULE_CODE_LENGTH) {
    throw new Error(`Code muss ${SCHEDULE_CODE_LENGTH} Zeichen lang sein.`);
  }

  const { data, error } = await backend
    .rpc('redeem_schedule_share', { p_code: code })
    .maybeSingle<ShareRow>();
  if (error) throw new Error(`Fehler beim Abrufen: ${backendFailureText(error)}`);
  if (!data) throw new Error('Code nicht gefunden – Tippfehler? Oder Code ist abgelaufen.');
  return toScheduleShare(data);
}

/** The pupil's newest code that has not expired. Throws if the request fails. */
export async function getOwnActiveShare(): Promise<ScheduleShare | null> {
  const account = await signedIn();
  if (!account) return null;
  const { backend, userId } = account;
  const { data, error } = await backend
    .from('schedule_shares')
    .select('code, owner_user_id, payload, expires_at')
    .eq('owner_user_id', userId)
    .gt('expires_at', new Date(now()).toISOString())
    .order('created_at', { ascending: false })
    .limit(1)
    .maybeSingle();
  if (error) throw new Error(backendFailureText(error));
  return data && toScheduleShare(data);
}

/** Revokes all of the pupil's codes. Returns whether that worked. */
export async function deleteOwnShares(): Promise<boolean> {
  const account = await signedIn();
  if (!account) return false;
  const { backend, userId } = account;
  const { error } = await backend.from('schedule_shares').delete().eq('owner_user_id', userId);
  if (error) console.warn('deleteOwnShares error:', error.message);
  return !error;
}

/** Stores the timetable that friends load without a code, unless the same one was stored today. */
export async function publishMySchedule(payload: SchedulePayload): Promise<void> {
  const account = await signedIn();
  if (!account || isBlockedByParentConsent(parentConsentOf(account.userId))) return;
  const { backend, userId } = account;
  // Repeated every day, because another device may have replaced the copy with an older one.
  const memo = JSON.stringify([userId, isoLocal(now()), payload]);
  if (readStored(PUBLISHED_KEY) === memo) return;
  const row = { user_id: userId, payload, updated_at: new Date(now()).toISOString() };
  const { error } = await backend.from('shared_schedules').upsert(row, { onConflict: 'user_id' });
  if (error) console.warn('publishMySchedule error:', error.message);
  else writeStored(PUBLISHED_KEY, memo);
}

export async function unpublishMySchedule(): Promise<void> {
  const account = await signedIn();
  if (!account) return;
  const { backend, userId } = account;
  removeStored(PUBLISHED_KEY);
  await backend.from('shared_schedules').delete().eq('user_id', userId).throwOnError();
}

/** Returns null if the friend shares no timetable. Throws if the request fails. */
export async function fetchFriendSchedule(friendUserId: string): Promise<SchedulePayload | null> {
  const backend = await openBackend();
  if (!backend) return null;
  const { data, error } = await backend
    .from('shared_schedules')
    .select('payload')
    .eq('user_id', friendUserId)
    .maybeSingle();
  if (error) throw new Error(backendFailureText(error));
  return data && parseSchedulePayload(data.payload);
}

/** Leaves out friends who share no timetable. Throws if the request fails. */
export async function fetchFriendTimetables(
  friendUserIds: string[],
): Promise<Map<string, SchedulePayload>> {
  const backend = await openBackend();
  const answer = await backend
    ?.from('shared_schedules')
    .select('user_id, payload')
    .in('user_id', friendUserIds)
    .throwOnError();
  return new Map(
    answer?.data.map(({ user_id: userId, payload }) => [userId, parseSchedulePayload(payload)]),
  );
}

/** Returns whether the code still exists. */
async function updateShare(backend: BackendClient, share: ScheduleShare): Promise<boolean> {
  const { data, error } = await backend
    .from('schedule_shares')
    .update({ payload: share.payload, expires_at: new Date(share.expiresAt).toISOString() })
    .eq('code', share.code)
    .select('code');
  if (error) throw new Error(`Konnte den Code nicht auffrischen: ${backendFailureText(error)}`);
  return data.length > 0;
}

async function insertShare(
  backend: BackendClient,
  share: Omit<ScheduleShare, 'code'>,
): Promise<ScheduleShare> {
  for (let tries = 0; tries < SCHEDULE_CODE_MAX_TRIES; tries++) {
    const code = generateScheduleCode();
    const { error } = await backend.from('schedule_shares').insert({
      code,
      owner_user_id: share.ownerUserId,
      payload: share.payload,
      expires_at: new Date(share.expiresAt).toISOString(),
    });
    if (!error) return { ...share, code };
    if (error.code !== UNIQUE_VIOLATION) {
      throw new Error(`Konnte den Code nicht speichern: ${backendFailureText(error)}`);
    }
  }
  throw new Error('Es konnte kein freier Code gefunden werden – versuch es gleich nochmal.');
}

function toScheduleShare(row: ShareRow): ScheduleShare {
  return {
    code: row.code,
    payload: parseSchedulePayload(row.payload),
    ownerUserId: row.owner_user_id,
    expiresAt: Date.parse(row.expires_at),
  };
}
