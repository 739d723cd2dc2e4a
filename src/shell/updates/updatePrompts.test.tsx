import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { AndroidUpdatePrompt } from './AndroidUpdatePrompt.tsx';
import { IphoneAppPromoDialog } from './AppPromoDialog.tsx';
import { ForcedUpdateDialog } from './ForcedUpdateDialog.tsx';

const DAY_MS = 24 * 60 * 60 * 1000;
const START = new Date(2026, 8, 1, 8).getTime();

beforeEach(() => {
  vi.useFakeTimers();
  setClock(START);
  vi.stubGlobal('open', vi.fn());
});
afterEach(() => {
  vi.useRealTimers();
  setClock(null);
  localStorage.clear();
  vi.unstubAllGlobals();
});

const click = (name: string) => fireEvent.click(screen.getAllByRole('button', { name })[0]);

test('no Escape reaches the app behind a required update', () => {
  const behind = vi.fn();
  render(
    <ForcedUpdateDialog open currentVersion="1.3" policy={{ id: 1, latest_version: '1.7' }} />,
  );
  document.addEventListener('keydown', behind);
  fireEvent.keyDown(document.body, { key: 'Escape' });
  document.removeEventListener('keydown', behind);

  expect(behind).not.toHaveBeenCalled();
  expect(screen.getByRole('alertdialog').textContent).toContain('Verfügbar: v1.7');
});

test.each([
  ['there is no policy', null],
  ['the policy names only the oldest version allowed', { id: 1, min_version: '1.7' }],
  ['the installed version is the newest', { id: 1, latest_version: '1.6.0' }],
])('a required update does not offer the installed version when %s', (_case, policy) => {
  render(<ForcedUpdateDialog open currentVersion="1.6.0" policy={policy} />);
  expect(screen.getByRole('alertdialog').textContent).toContain('v1.6.0➔Verfügbar: neu');
});

test('the native app downloads the update from the address in the policy', () => {
  pretendNativeShell('android');
  render(
    <ForcedUpdateDialog open currentVersion="1.3" policy={{ id: 1, android_url: '/neu.apk' }} />,
  );
  click('Update herunterladen');
  expect(open).toHaveBeenCalledWith(
    'https://pultino.example/neu.apk',
    '_blank',
    'noopener,noreferrer',
  );
});

/** Starts the app with the Android prompt; true when it shows. */
function offersAndroidUpdate(latest: string, current = '1.6.0'): boolean {
  pretendNativeShell('android');
  const policy = { id: 1, latest_version: latest };
  render(<AndroidUpdatePrompt currentVersion={current} policy={policy} />);
  act(() => vi.advanceTimersByTime(500));
  return screen.queryByRole('dialog') !== null;
}

test('an optional update that was put off returns after a day, or as a newer version', () => {
  expect(offersAndroidUpdate('1.7')).toBe(true);
  click('Später erinnern');
  expect(screen.queryByRole('dialog')).toBeNull();

  setClock(START + DAY_MS - 1);
  expect(offersAndroidUpdate('1.7')).toBe(false);
  expect(offersAndroidUpdate('1.8')).toBe(true);
  click('Später erinnern');
  setClock(START + DAY_MS);
  expect(offersAndroidUpdate('1.7')).toBe(true);
});

test('the newest version is offered no update', () => {
  expect(offersAndroidUpdate('1.9', '1.10')).toBe(false);
});

/** Opens the app on an iPhone `day` days after the first time; true when the dialog shows. */
function invitesOnDay(day: number): boolean {
  setClock(START + day * DAY_MS);
  vi.stubGlobal('navigator', { userAgent: 'iPhone', platform: 'iPhone', maxTouchPoints: 5 });
  const { unmount } = render(<IphoneAppPromoDialog />);
  act(() => vi.advanceTimersByTime(250));
  const isShown = screen.queryByRole('dialog') !== null;
  if (!isShown) unmount();
  return isShown;
}

test('the iPhone app is offered after three days, and can be put off or declined for good', () => {
  expect([0, 2.9].map(invitesOnDay)).toEqual([false, false]);
  expect(invitesOnDay(3)).toBe(true);
  click('Im Browser weitermachen');

  expect(invitesOnDay(9.9)).toBe(false);
  expect(invitesOnDay(10)).toBe(true);
  click('Nicht mehr anzeigen');
  expect(invitesOnDay(100)).toBe(false);
});
