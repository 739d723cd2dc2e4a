import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import {
  clearFeedPhotoCache,
  forgetFeedPhoto,
  reconcileFeedPhotoCache,
  storeFeedPhotoOnDevice,
} from './feedPhotoCacheService.ts';

const HOUR_MS = 3_600_000;
const PHOTO = 'anna/desk.jpg';

const stored = new Map<string, Response>();
const cache = {
  keys: async () => [...stored.keys()].map((url) => ({ url })),
  match: async (key: string) => stored.get(key)?.clone(),
  put: async (key: string, answer: Response) => stored.set(key, answer),
  delete: async (key: string) => stored.delete(key),
};

let localUrl: string;

beforeEach(async () => {
  vi.stubGlobal('caches', { open: async () => cache, delete: async () => stored.clear() });
  await clearFeedPhotoCache();
  setClock(0);
  await storeFeedPhotoOnDevice(PHOTO, 'data:,pixels');
  localUrl = (await loadFeedAt(0)).get(PHOTO) ?? '';
});
afterEach(() => setClock(null));

test('every load of the feed returns the local URL of a photo’s copy and keeps the copy for 72 more hours', async () => {
  await loadFeedAt(71);
  expect((await loadFeedAt(142)).get(PHOTO)).toBe(localUrl);
  expect(await (await fetch(localUrl)).text()).toBe('pixels');
});

test.each<[reason: string, happen: () => Promise<unknown>]>([
  ['its post has left the feed', () => reconcileFeedPhotoCache(new Set())],
  ['no feed has been loaded for 72 hours', () => loadFeedAt(73)],
  ['the pupil deletes the post', () => forgetFeedPhoto(PHOTO)],
  ['the account leaves the device', clearFeedPhotoCache],
  [
    'the stored time of the last load is unreadable',
    () => {
      localStorage.setItem('pultino.fotoBestaetigt', '{');
      return loadFeedAt(1);
    },
  ],
])('the copy and its local URL are deleted when %s', async (_reason, happen) => {
  expect(stored.size).toBe(1);
  await happen();
  expect(stored.size).toBe(0);
  await expect(fetch(localUrl)).rejects.toThrow();
});

function loadFeedAt(hours: number) {
  setClock(hours * HOUR_MS);
  return reconcileFeedPhotoCache(new Set([PHOTO]));
}
