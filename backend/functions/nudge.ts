import * as v from 'valibot';
import { containsBlockedWord } from '../../src/data/social/wordFilter.ts';
import { errorAnswer, type FunctionContext } from './context.ts';
import { isQuiet, pushToDevices, senderName } from './push.ts';

const MAX_MESSAGE_LENGTH = 160;
/** The limit for nudges from one pupil to the same friend. */
const NUDGES_PER_DAY = 10;

const Nudge = v.object({
  toUserId: v.pipe(v.string(), v.uuid()),
  message: v.pipe(v.nullish(v.string(), ''), v.trim()),
});

/** Sends a push message to all devices of a friend, unless the friend wants none now. */
export async function handle(request: Request, context: FunctionContext): Promise<Response> {
  const { userId, admin } = context;
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = v.safeParse(Nudge, await request.json().catch(() => null));
  if (!body.success) return errorAnswer(400, 'Die Anfrage war unvollständig.');

  const { toUserId, message } = body.output;
  const { data: areFriends } = await admin
    .rpc('are_friends', { p_user_id: userId, p_other_id: toUserId })
    .throwOnError();
  if (!areFriends) return errorAnswer(403, 'Ihr seid nicht befreundet.');
  if ([...message].length > MAX_MESSAGE_LENGTH || containsBlockedWord(message)) {
    return errorAnswer(400, 'Diese Nachricht kann nicht gesendet werden.');
  }

  const { data: isAllowed } = await admin
    .rpc('count_today', { p_what: `nudge ${userId} ${toUserId}`, p_most: NUDGES_PER_DAY })
    .throwOnError();
  if (!isAllowed) {
    return errorAnswer(429, 'Für heute hast du genug gestupst. Morgen geht es wieder.');
  }

  const { data: settings } = await admin
    .from('user_settings')
    .select('data')
    .eq('user_id', toUserId)
    .maybeSingle()
    .throwOnError();
  if (isQuiet(settings?.data?.notifications)) return Response.json({ delivered: 0 });
  const { data: devices } = await admin
    .from('push_subscriptions')
    .select('user_id,endpoint')
    .eq('user_id', toUserId)
    .throwOnError();
  const delivered = await pushToDevices(context, devices, {
    title: `${await senderName(context)} stupst dich an`,
    body: message || 'Zeit zum Lernen?',
    tag: `nudge:${userId}`,
    renotify: true,
    url: '/socials',
  });
  return Response.json({ delivered });
}
