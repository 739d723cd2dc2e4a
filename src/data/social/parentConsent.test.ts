import { expect, test } from 'vitest';
import { consentResendWaitMs } from './parentConsent.ts';

function waitSeconds(secondsSinceMail: number): number {
  const sentAt = Date.UTC(2026, 9, 14, 12);
  const time = sentAt + secondsSinceMail * 1000;
  return consentResendWaitMs(new Date(sentAt).toISOString(), time) / 1000;
}

test('another mail to the parents can be sent after two minutes', () => {
  expect(waitSeconds(30)).toBe(90);
  expect(waitSeconds(120)).toBe(0);
});

test('on a device whose clock is a minute slow, the wait is shown as two minutes, not three', () => {
  expect(waitSeconds(-60)).toBe(120);
});

test('a device whose clock is an hour slow does not block another mail for an hour', () => {
  expect(waitSeconds(-3600)).toBe(0);
});
