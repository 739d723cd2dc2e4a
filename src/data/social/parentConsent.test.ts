import { expect, test } from 'vitest';
import { consentResendWaitMs } from './parentConsent.ts';

test.each([
  ['30 seconds after the last mail', 30, 90],
  ['two minutes after it', 120, 0],
  ['on a device whose clock is a minute slow', -60, 120],
  ['on a device whose clock is an hour slow, where only the backend checks the time', -3600, 0],
])('the wait for another mail to the parents, %s', (_when, passedSeconds, waitSeconds) => {
  const sentAt = Date.UTC(2026, 9, 14, 12);
  const time = sentAt + passedSeconds * 1000;
  expect(consentResendWaitMs(new Date(sentAt).toISOString(), time)).toBe(waitSeconds * 1000);
});
