import { expect, test } from 'vitest';
import { normalizePath } from '../links/paths.ts';
import { type Screen, type ScreenFacts, screenFor } from './screen.ts';

const WHO = {
  pupil: { loaded: true, isOnboarded: true },
  visitor: { loaded: true },
  'before loading': {},
  'outdated version': { isUpdateRequired: true },
  'unreadable data': { loaded: true, loadFailed: true },
  'data unreadable on a later load': { loaded: true, loadFailed: true, isOnboarded: true },
};

test.each<[who: keyof typeof WHO, address: string, screen: Screen]>([
  ['pupil', '/', 'planner'],
  ['pupil', '/noten/maths', 'planner'],
  ['pupil', '/landing', 'entry'],
  ['pupil', '/karten/?import=1', 'deck-import'],
  ['pupil', '/karten/broken-link', 'shared-deck'],
  ['pupil', '/karteikarten?import=1', 'planner'],
  ['pupil', '/?preview=android_update', 'android-update'],
  ['visitor', '/', 'entry'],
  ['visitor', '/login', 'entry'],
  ['visitor', '/karteikarten', 'entry'],
  ['visitor', '/karten/broken-link', 'entry'],
  ['visitor', '/karten?import=1', 'shared-deck'],
  ['visitor', '/karteikarten?import=1', 'shared-deck'],
  // The legal pages and the password reset are routes of the planner.
  ['visitor', '/datenschutz/app', 'planner'],
  ['visitor', '/passwort-neu', 'planner'],
  ['before loading', '/', 'loading'],
  ['before loading', '/eltern', 'parents'],
  ['before loading', '/ki-admin', 'admin'],
  ['outdated version', '/noten', 'forced-update'],
  ['outdated version', '/eltern', 'parents'],
  ['unreadable data', '/', 'load-failed'],
  ['unreadable data', '/landing', 'load-failed'],
  ['unreadable data', '/impressum', 'planner'],
  ['data unreadable on a later load', '/', 'planner'],
])('with the state "%s", %s shows the screen "%s"', (who, address, screen) => {
  expect(screenFor({ ...factsAt(address), ...WHO[who] })).toBe(screen);
});

test('an unknown path shows the "not found" page after the data has loaded', () => {
  const unknown = { ...factsAt('/gibt/es/nicht'), isKnownPath: false };
  expect(screenFor(unknown)).toBe('loading');
  expect(screenFor({ ...unknown, loaded: true })).toBe('not-found');
});

function factsAt(address: string): ScreenFacts {
  const [path, query = ''] = address.split('?');
  return {
    path: normalizePath(path),
    query: query && `?${query}`,
    isKnownPath: true,
    isUpdateRequired: false,
    loaded: false,
    loadFailed: false,
    isOnboarded: false,
  };
}
