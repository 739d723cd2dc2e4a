import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import {
  handleAuthRedirect,
  isAppleSignInCancel,
  listenForAuthReturn,
  passwordRuleError,
} from './authService.ts';

const auth = vi.hoisted(() => ({
  exchangeCodeForSession: vi.fn(async (_code: string) => ({ error: null })),
  setSession: vi.fn(async (_tokens: object) => ({ error: null })),
}));

vi.mock('../clients/backend.ts', () => ({
  isBackendConfigured: true,
  openBackend: async () => ({ auth }),
}));

afterEach(() => {
  vi.clearAllMocks();
  pretendNativeShell('web');
});

test.each<[password: string, missing: string | null]>([
  ['Geheim-1', null],
  ['Äpfel-Öl 7', null],
  ['Geheim1', 'mindestens 8 Zeichen, ein Sonderzeichen'],
  ['geheimnis', 'ein Großbuchstabe, eine Zahl, ein Sonderzeichen'],
  ['Größenwahn٣', 'eine Zahl'],
  ['Größenwahn1', 'ein Sonderzeichen'],
])('passwordRuleError: %s', (password, missing) => {
  expect(passwordRuleError(password)).toBe(missing && `Dem Passwort fehlt noch: ${missing}.`);
});

test.each<[what: string, query: string, failure: string | null, code?: string]>([
  ['a code is exchanged, even if there is a token', '?code=c#access_token=a', null, 'c'],
  [
    'the description of an error is shown',
    '?error=x&error_description=Kein+Zugriff',
    'Kein Zugriff',
  ],
  ['without a description, the error code is shown', '?error=x', 'x'],
  [
    'a known error is shown in German',
    '?error=access_denied&error_code=otp_expired&error_description=Email+link+is+invalid',
    'Dieser Link ist abgelaufen oder schon benutzt.',
  ],
  ['one token alone signs nobody in', '#access_token=a', null],
  ['a URL without sign-in data changes nothing', '', null],
])('handleAuthRedirect: %s', async (_what, query, failure, code) => {
  expect(await handleAuthRedirect(`example.pultino.app://auth-callback${query}`)).toBe(failure);
  expect(auth.exchangeCodeForSession.mock.calls).toEqual(code ? [[code]] : []);
  expect(auth.setSession).not.toHaveBeenCalled();
});

test.each<[what: string, url: string, calls: number]>([
  ['a sign-in code is exchanged', 'example.pultino.app://auth-callback?code=c', 1],
  ['a URL for another part of the app is ignored', 'example.pultino.app://import?code=c', 0],
  ['a URL with a longer host is ignored', 'example.pultino.app://auth-callback.evil?code=c', 0],
  [
    'tokens are ignored when no sign-in was started',
    'example.pultino.app://auth-callback#access_token=a&refresh_token=b',
    0,
  ],
])('opening the app by a URL: %s', async (_what, url, calls) => {
  let open = (_detail: { url: string }): unknown => null;
  const addListener = (_event: string, listener: typeof open) => {
    open = listener;
    return { remove: async () => {} };
  };
  pretendNativeShell('ios', { App: { addListener } });
  listenForAuthReturn();
  await new Promise((resolve) => setTimeout(resolve));
  await open({ url });
  const { exchangeCodeForSession, setSession } = auth;
  expect(exchangeCodeForSession.mock.calls.length + setSession.mock.calls.length).toBe(calls);
});

test.each<[failure: object, isCancel: boolean]>([
  [{ code: '1001' }, true],
  [{ message: 'The user Canceled' }, true],
  [{ code: 1000, message: 'unknown' }, false],
])('isAppleSignInCancel: %o', (failure, isCancel) => {
  expect(isAppleSignInCancel(failure)).toBe(isCancel);
});
