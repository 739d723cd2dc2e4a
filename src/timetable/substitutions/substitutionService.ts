import * as v from 'valibot';
import { now } from '#/data/base/clock.ts';
import { createNotifier } from '#/data/base/createNotifier.ts';
import { openBackend } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { LESSON_CHANGE_KINDS } from '#/data/model/records.ts';
import type { SubstitutionPatch, SubstitutionStatus } from './substitutionStatus.ts';

const SUBSTITUTION_STATUS_TTL_MS = 900_000;

const Prerequisite = v.object({ noetig: v.boolean(), erfuellt: v.boolean(), anzahl: v.number() });

const Status = v.object({
  schule: v.object({ name: v.optional(v.string()), hat_vertretungsplan: v.boolean() }),
  freigegeben: v.boolean(),
  eingeschaltet: v.boolean(),
  hinweis_bestaetigt_am: v.nullable(v.string()),
  sportgruppe: v.nullable(v.picklist(['m', 'w'])),
  ausgeblendete_arten: v.array(v.picklist(LESSON_CHANGE_KINDS)),
  ausgeblendete_faecher: v.array(v.string()),
  checkliste: v.object({
    kurse: Prerequisite,
    klasse: Prerequisite,
    faecher: Prerequisite,
    stunden: Prerequisite,
  }),
  faecher: v.array(
    v.object({ id: v.string(), name: v.optional(v.string(), ''), color: v.optional(v.string()) }),
  ),
  oberstufe: v.boolean(),
});

let cache: { userId: string; status: SubstitutionStatus; fetchedAt: number } | null = null;
const notifier = createNotifier();
export const listenForSubstitutionStatus = notifier.subscribe;

/** The last status of this user, however old; never that of the account before. */
export function cachedSubstitutionStatus(userId: string | undefined): SubstitutionStatus | null {
  return cache && cache.userId === userId ? cache.status : null;
}

/** The status of the last 15 minutes, else a fresh one; after a failure, the last one known. */
export async function fetchSubstitutionStatus(
  userId: string,
  force = false,
): Promise<SubstitutionStatus | null> {
  const isFresh = cache?.userId === userId && now() - cache.fetchedAt < SUBSTITUTION_STATUS_TTL_MS;
  if (isFresh && !force) return cachedSubstitutionStatus(userId);

  try {
    const backend = await openBackend();
    if (!backend) return null;
    const { data } = await backend.rpc('dsb_my_status').throwOnError();
    return remember(userId, data);
  } catch (error) {
    console.warn('[dsb] Zustand nicht abrufbar:', error);
    return cachedSubstitutionStatus(userId);
  }
}

export async function updateSubstitutionSettings(
  userId: string,
  patch: SubstitutionPatch,
): Promise<SubstitutionStatus> {
  const backend = await openBackend();
  if (!backend) throw new Error('Keine Verbindung zur Cloud.');
  const { data, error } = await backend.rpc('dsb_update_my_settings', {
    p_enable: patch.enable ?? null,
    p_sport_group: patch.sportGroup === undefined ? null : (patch.sportGroup ?? ''),
    p_accept_terms: patch.acceptTerms ?? null,
    p_hidden_kinds: patch.hiddenKinds ?? null,
    p_hidden_subject_ids: patch.hiddenSubjectIds ?? null,
  });
  if (error) throw new Error(backendFailureText(error) || 'Das hat nicht geklappt.');
  return remember(userId, data);
}

function remember(userId: string, answer: unknown): SubstitutionStatus {
  const status = v.parse(Status, answer);
  cache = { userId, status, fetchedAt: now() };
  notifier.notify();
  return status;
}
