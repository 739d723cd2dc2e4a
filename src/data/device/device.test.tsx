import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { describeDevice, isAppleDevice, isIpadDevice, isIphoneDevice } from './device.ts';

afterEach(() => vi.unstubAllGlobals());

interface TestBrowser {
  userAgent: string;
  platform?: string;
  maxTouchPoints?: number;
}

function runIn({ userAgent, platform = '', maxTouchPoints = 0 }: TestBrowser, query = '') {
  vi.stubGlobal('navigator', { userAgent, platform, maxTouchPoints });
  vi.stubGlobal('location', { search: query });
  vi.stubGlobal('innerWidth', 400);
}

const SAFARI = 'AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Safari/604.1';
const IPHONE = { userAgent: `Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) ${SAFARI}` };
const MAC = { userAgent: `Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) ${SAFARI}` };
const IPAD = { ...MAC, platform: 'MacIntel', maxTouchPoints: 5 };
const PIXEL = {
  userAgent: 'Mozilla/5.0 (Linux; Android 16; Pixel 9) Chrome/140 Mobile Safari/537.36',
  platform: 'Linux armv81',
};
const WINDOWS = {
  userAgent: 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/140 Safari/537.36 Edg/140',
  platform: 'Win32',
};

test.each<[name: string, browser: TestBrowser, expected: object]>([
  ['iPhone', IPHONE, { platform: 'iOS', deviceType: 'Smartphone', mode: 'Browser (Safari)' }],
  ['iPad posing as a Mac', IPAD, { platform: 'iPadOS', deviceType: 'Tablet', browser: 'Safari' }],
  ['Mac', MAC, { platform: 'macOS', deviceType: 'Desktop', browser: 'Safari' }],
  ['Android', PIXEL, { platform: 'Android', deviceType: 'Smartphone', browser: 'Chrome' }],
  ['Windows', WINDOWS, { platform: 'Windows', deviceType: 'Desktop', browser: 'Edge' }],
])('describeDevice: %s', (_name, browser, expected) => {
  runIn(browser);
  expect(describeDevice()).toMatchObject(expected);
});

test.each<[browser: string, query: string, kinds: string, TestBrowser]>([
  ['iPhone', '', 'iphone apple', IPHONE],
  ['iPad posing as a Mac', '', 'ipad apple', IPAD],
  ['Mac', '', 'apple', MAC],
  ['Mac', '?noapple=1', '', MAC],
  ['Windows', '', '', WINDOWS],
  ['Windows', '?apple=10', '', WINDOWS],
  ['Windows', '?apple=1', 'apple', WINDOWS],
  ['Windows', '?ipad=1', 'ipad', WINDOWS],
])('%s with the query "%s" is treated as "%s"', (_name, query, expected, browser) => {
  runIn(browser, query);
  const kinds = [
    isIphoneDevice() && 'iphone',
    isIpadDevice() && 'ipad',
    isAppleDevice() && 'apple',
  ];
  expect(kinds.filter(Boolean).join(' ')).toBe(expected);
});

test('an iPhone in the native app is an Apple device, but `isIphoneDevice` is true only in a browser', () => {
  runIn(IPHONE);
  pretendNativeShell('ios');
  expect([isIphoneDevice(), isIpadDevice(), isAppleDevice()]).toEqual([false, false, true]);
  expect(describeDevice().mode).toBe('Native App (iPhone)');
});
