import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import {
  appLink,
  cookieDomain,
  hasPublicSite,
  isAppHost,
  isOwnUrl,
  isPublicSiteHost,
  publicSiteLink,
} from './hosts.ts';

afterEach(() => vi.unstubAllGlobals());

function visit(hostname: string) {
  vi.stubGlobal('location', { hostname });
}

test.each<[host: string, domain: string | null]>([
  ['localhost', null],
  ['127.0.0.1', null],
  ['kind.localhost', null],
  ['192.168.178.20', null],
  ['schulserver', null],
  ['pultino.example', '.pultino.example'],
  ['App.Pultino.example', '.pultino.example'],
  ['vorschau.hosting.test', '.hosting.test'],
  // Browsers refuse this cookie domain. Such a deployment has to set `VITE_PUBLIC_DOMAIN`.
  ['planer.schule.co.uk', '.co.uk'],
])('cookieDomain on %s is %s', (host, domain) => {
  visit(host);
  expect(cookieDomain()).toBe(domain);
});

test.each<[host: string, isPublicSite: boolean, isApp: boolean, hasSite: boolean]>([
  ['www.pultino.example', true, false, false],
  ['pultino.example', true, false, false],
  ['app.pultino.example', false, true, true],
  ['app.schule.test', false, true, false],
  ['notpultino.example', false, false, false],
])('%s: is marketing site %s, is app %s, is app with a marketing site %s', (host, ...expected) => {
  visit(host);
  expect([isPublicSiteHost(), isAppHost(), hasPublicSite()]).toEqual(expected);
});

test('links between the app and the marketing site are relative in the native app and on a local host', () => {
  visit('pultino.example');
  expect(appLink('setup', 'auth=signup')).toBe('https://app.pultino.example/setup?auth=signup');
  expect(publicSiteLink('/impressum')).toBe('https://pultino.example/impressum');

  visit('localhost');
  expect(appLink('setup', 'auth=signup')).toBe('/setup?auth=signup');

  visit('pultino.example');
  pretendNativeShell('ios');
  expect(appLink('/setup', '?auth=signup')).toBe('/setup?auth=signup');
  expect([isPublicSiteHost(), isAppHost()]).toEqual([false, true]);
});

test.each<[text: string, isOwn: boolean]>([
  ['', false],
  ['ABC-123', true],
  ['merkheft://join?friend=x', true],
  ['https://app.pultino.example/join', true],
  ['http://localhost:4173/join', true],
  ['https://pultino.example.evil.test/join', false],
  ['https://evilpultino.example/join', false],
  ['javascript:alert(1)', false],
])('isOwnUrl accepts our links and codes without a link: "%s" is %s', (text, isOwn) => {
  expect(isOwnUrl(text)).toBe(isOwn);
});
