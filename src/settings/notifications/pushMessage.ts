import * as v from 'valibot';

const PushPayload = v.object({
  title: v.string(),
  body: v.optional(v.string()),
  tag: v.optional(v.string()),
  renotify: v.optional(v.boolean(), false),
  vibrate: v.optional(v.union([v.number(), v.array(v.number())])),
  url: v.optional(v.string(), '/'),
  data: v.optional(v.record(v.string(), v.unknown())),
  requireInteraction: v.optional(v.boolean(), false),
});

const PushMessage = v.pipe(v.string(), v.parseJson(), PushPayload);

/**
 * The notification that the service worker shows for a push message. A message without a valid
 * payload is shown as plain text.
 */
export function pushNotification(message: string) {
  const parsed = v.safeParse(PushMessage, message);
  const { title, url, data, renotify, ...options } = parsed.success
    ? parsed.output
    : v.parse(PushPayload, { title: 'pultino', body: message });
  return {
    title,
    options: {
      ...options,
      icon: '/icon.png',
      badge: '/favicon.png',
      // `renotify` needs a tag: without one, the browser would reject the whole notification.
      renotify: renotify && Boolean(options.tag),
      data: { url, ...data },
    },
  };
}
