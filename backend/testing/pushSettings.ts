import { generateKeyPairSync } from 'node:crypto';
import type { PushSettings } from '../functions/webPush.ts';

export function newPushSettings(): PushSettings {
  const { privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const { x = '', y = '', d } = privateKey.export({ format: 'jwk' });
  const point = Buffer.concat([Buffer.of(4), ...[x, y].map((n) => Buffer.from(n, 'base64url'))]);
  return {
    VITE_VAPID_PUBLIC_KEY: point.toString('base64url'),
    VAPID_PRIVATE_KEY: d,
    VAPID_SUBJECT: 'mailto:support@schule.test',
  };
}
