import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { parseLoginCookies, setLoginCookie } from './loginCookies.ts';

let written: string[];

beforeEach(() => {
  written = [];
  vi.stubGlobal('document', {
    set cookie(text: string) {
      written.push(text);
    },
  });
  vi.stubGlobal('location', { hostname: 'app.pultino.example', protocol: 'https:' });
});

afterEach(() => vi.unstubAllGlobals());

test('the cookies last a year on the shared domain and keep blanks and umlauts of the name', () => {
  setLoginCookie(true, 'Jörg = Müller; 8b');
  const sent = written.map((cookie) => cookie.split(';')[0]).join('; ');
  expect(parseLoginCookies(sent)).toEqual({ isLoggedIn: true, userName: 'Jörg = Müller; 8b' });
  expect(written[0]).toBe(
    'pultino_logged_in=1; path=/; max-age=31536000; SameSite=Lax; Secure; domain=.pultino.example',
  );
});

test('logging out removes both cookies from the host and from the shared domain', () => {
  setLoginCookie(false);
  const removed = written.map((cookie) => [cookie.split('=')[0], cookie.includes('domain=')]);
  expect(removed).toEqual([
    ['pultino_logged_in', false],
    ['pultino_logged_in', true],
    ['pultino_user_name', false],
    ['pultino_user_name', true],
  ]);
  for (const cookie of written) expect(cookie).toContain('max-age=0');
});

test('a name with broken encoding is ignored without an error', () => {
  expect(parseLoginCookies('a=b=c; pultino_logged_in=1; pultino_user_name=%E4%')).toEqual({
    isLoggedIn: true,
  });
});
