import type { TableRow } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { signedIn, UNIQUE_VIOLATION } from '#/data/services/signedInService.ts';
import { functionUrl, randomToken, requireAccount } from '../accountService.ts';

const COLUMNS = 'token, user_id, kind, label, created_at, last_accessed_at';
const CREATE_TRIES = 4;

export type CalendarKind = 'schedule' | 'exams';

export const FEED_NAMES: Record<CalendarKind, string> = { schedule: 'stundenplan', exams: 'tests' };

/** Anybody who knows `token` can read the calendar feed. */
interface CalendarToken {
  token: string;
  userId: string;
  kind: CalendarKind;
  label?: string;
  createdAt: number;
  lastAccessedAt: number | null;
}

/**
 * Throws when the token cannot be read: if that were treated as "no token", the caller would create
 * a new token, which ends the subscriptions with the old one.
 */
export async function getActiveCalendarToken(kind: CalendarKind): Promise<CalendarToken | null> {
  const account = await signedIn();
  if (!account) return null;
  const { data, error } = await account.backend
    .from('calendar_tokens')
    .select(COLUMNS)
    .eq('user_id', account.userId)
    .eq('kind', kind)
    .order('created_at', { ascending: false })
    .limit(1)
    .maybeSingle();
  if (error) throw new Error('Der Kalender-Link konnte nicht geladen werden. Bist du online?');
  return data && toCalendarToken(data);
}

/** Creates a new token. Subscriptions with earlier tokens of the same kind stop working. */
export async function createCalendarToken(kind: CalendarKind): Promise<CalendarToken> {
  const { backend, userId } = await requireAccount();
  await backend.from('calendar_tokens').delete().eq('user_id', userId).eq('kind', kind);
  for (let tries = 0; tries < CREATE_TRIES; tries++) {
    const { data, error } = await backend
      .from('calendar_tokens')
      .insert({ token: randomToken(), user_id: userId, kind })
      .select(COLUMNS)
      .single();
    if (!error) return toCalendarToken(data);
    if (error.code !== UNIQUE_VIOLATION) {
      throw new Error(`Der Link konnte nicht gespeichert werden: ${backendFailureText(error)}`);
    }
  }
  throw new Error('Es konnte kein Link erzeugt werden – versuch es nochmal.');
}

export async function revokeCalendarTokens(kind: CalendarKind): Promise<void> {
  const { backend, userId } = await requireAccount();
  const { error } = await backend
    .from('calendar_tokens')
    .delete()
    .eq('user_id', userId)
    .eq('kind', kind);
  if (error) {
    throw new Error(
      'Der Link konnte nicht zurückgezogen werden und gilt noch. Versuch es nochmal.',
    );
  }
}

export function buildCalendarFeedUrl(token: string, feedName: string): string {
  return `${functionUrl('calendar')}/${token}.ics?name=${encodeURIComponent(feedName)}`;
}

export function buildCalendarWebcalUrl(token: string, feedName: string): string {
  return buildCalendarFeedUrl(token, feedName).replace(/^https?:\/\//i, 'webcal://');
}

export function buildGoogleCalendarAddUrl(token: string, feedName: string): string {
  const feedUrl = buildCalendarFeedUrl(token, feedName);
  return `https://calendar.google.com/calendar/r?cid=${encodeURIComponent(feedUrl)}`;
}

function toCalendarToken(row: TableRow<'calendar_tokens'>): CalendarToken {
  return {
    token: row.token,
    userId: row.user_id,
    kind: row.kind === 'exams' ? 'exams' : 'schedule',
    label: row.label ?? undefined,
    createdAt: Date.parse(row.created_at),
    lastAccessedAt: row.last_accessed_at ? Date.parse(row.last_accessed_at) : null,
  };
}
