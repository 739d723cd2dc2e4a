import type { SupabaseClient } from '@supabase/supabase-js';
import * as v from 'valibot';
import { errorAnswer, type FunctionContext } from './context.ts';
import { homeworkReaders } from './homeworkReaders.ts';
import { isQuiet, type PushDevice, pushToDevices, senderName } from './push.ts';

const MAX_BODY_LENGTH = 120;

interface SocialEvent {
  /** The field in which the request sends the id of the post, comment or other row concerned. */
  idField: string;
  /** The switch in the settings' `notifications`; absent if the event cannot be switched off. */
  setting?: [group: string, name: string];
  /** The title after the sender's name. */
  title: string;
  url: string;
}

const EVENTS: Record<string, SocialEvent> = {
  friend_request: {
    idField: 'friendshipId',
    setting: ['friends', 'requests'],
    title: 'möchte mit dir befreundet sein',
    url: '/einstellungen?section=friends',
  },
  friend_accept: {
    idField: 'friendshipId',
    setting: ['friends', 'accepted'],
    title: 'hat deine Anfrage angenommen',
    url: '/socials',
  },
  post: {
    idField: 'postId',
    setting: ['social', 'posts'],
    title: 'hat etwas gepostet',
    url: '/socials',
  },
  reaction: {
    idField: 'postId',
    setting: ['social', 'reactions'],
    title: 'hat auf deinen Beitrag reagiert',
    url: '/socials',
  },
  comment: {
    idField: 'commentId',
    setting: ['social', 'comments'],
    title: 'hat kommentiert',
    url: '/socials',
  },
  comment_reaction: {
    idField: 'commentId',
    setting: ['social', 'reactions'],
    title: 'hat auf deinen Kommentar reagiert',
    url: '/socials',
  },
  shared_task: {
    idField: 'taskId',
    setting: ['friends', 'sharedHomework'],
    title: 'hat eine Hausaufgabe geteilt',
    url: '/',
  },
  deck: {
    idField: 'deckId',
    title: 'schickt dir Karteikarten',
    url: '/lernen',
  },
  class_join_request: {
    idField: 'requestId',
    title: 'möchte in deine Klasse',
    url: '/einstellungen?section=klassen',
  },
};

const Notice = v.looseObject({ type: v.picklist(Object.keys(EVENTS)) });

/** A row of `social_event_devices`. */
interface ConcernedDevice extends PushDevice {
  /** The text or name of the post, comment, emoji, task or class; the same for all devices. */
  detail: string | null;
  /** From the receiver's settings, unchecked. */
  notifications: Record<string, Record<string, unknown> | null> | null;
}

/** Notifies others of what the caller did, after the database has checked that it happened. */
export async function handle(request: Request, context: FunctionContext): Promise<Response> {
  const { userId, admin } = context;
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body: unknown = await request.json().catch(() => null);
  if (!v.is(Notice, body)) return errorAnswer(400, 'Die Anfrage war unvollständig.');
  const event = EVENTS[body.type];
  const id = body[event.idField];
  if (typeof id !== 'string') return errorAnswer(400, 'Die Anfrage war unvollständig.');

  const isHomework = body.type === 'shared_task';
  const wasAnnounced = isHomework && (await isAnnounced(admin, id));
  const { data } = await admin
    .rpc('social_event_devices', { p_actor_id: userId, p_event: body.type, p_event_id: id })
    .throwOnError();
  const wanting = (data as ConcernedDevice[]).filter((device) => isWanted(device, event));
  const devices = isHomework ? await offeredHomework(admin, id, wanting) : wanting;
  if (devices.length > 0) {
    const title = wasAnnounced ? 'hat eine Hausaufgabe vorverlegt' : event.title;
    await pushToDevices(context, devices, {
      title: `${await senderName(context)} ${title}`,
      body: excerpt(devices[0].detail),
      // A repeated call replaces the notification instead of adding one.
      tag: `${body.type}:${id}:${userId}`,
      url: event.url,
    });
  }
  return Response.json({ ok: true });
}

async function isAnnounced(admin: SupabaseClient, taskId: string): Promise<boolean> {
  const { data } = await admin
    .from('shared_tasks')
    .select('announced')
    .eq('id', taskId)
    .maybeSingle()
    .throwOnError();
  return data?.announced === true;
}

/** Leaves out pupils whose app does not offer them the homework. */
async function offeredHomework(
  admin: SupabaseClient,
  taskId: string,
  devices: ConcernedDevice[],
): Promise<ConcernedDevice[]> {
  if (devices.length === 0) return [];
  const userIds = [...new Set(devices.map(({ user_id }) => user_id))];
  const readers = await homeworkReaders(admin, taskId, userIds);
  return devices.filter(({ user_id }) => readers.has(user_id));
}

function isWanted({ notifications }: ConcernedDevice, { setting }: SocialEvent) {
  if (setting && notifications?.[setting[0]]?.[setting[1]] === false) return false;
  return !isQuiet(notifications);
}

function excerpt(text: string | null): string | undefined {
  if (!text) return undefined;
  const letters = [...text];
  return letters.length > MAX_BODY_LENGTH ? `${letters.slice(0, MAX_BODY_LENGTH).join('')}…` : text;
}
