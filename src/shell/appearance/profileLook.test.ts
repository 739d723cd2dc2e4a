/*
 * Checks that a look is built with a limit on its subjects, uploaded once as long as it stays the
 * same, and cut down when it comes from another device. The upload tests run `saveProfileLook`
 * against a fake backend: each sets the next answer, saves twice and then looks at the rows that
 * were sent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { buildProfileLook, normalizeProfileLook, saveProfileLook } from './profileLook.ts';

/** The response to the next update, and the updates that were sent. */
const backend = vi.hoisted(() => ({
  answer: { data: [{ user_id: 'lena' }], error: null } as { data: object[] | null; error: unknown },
  sent: [] as unknown[],
}));

// Imitates just the chain that `saveProfileLook` calls. A row is recorded as soon as `update`
// runs, before the answer is known, so refused uploads count as sent too.
vi.mock('#/data/clients/backend.ts', () => ({
  openBackend: async () => ({
    from: () => ({
      update: (row: unknown) => {
        backend.sent.push(row);
        return { eq: () => ({ select: async () => backend.answer }) };
      },
    }),
  }),
}));

const ROW = { data: [{ user_id: 'lena' }], error: null };
const settings = { id: 'app' as const, ...DEFAULT_SETTINGS };
const look = buildProfileLook(settings, [buildSubject()]);

// The upload tests share one user and one look, so a memo left by an earlier test would keep the
// next one from sending anything.
beforeEach(() => {
  localStorage.clear();
  backend.sent.length = 0;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

test('an unchanged look is sent once, without `own`, which only concerns this device', async () => {
  backend.answer = ROW;
  await saveProfileLook('lena', { ...look, own: true });
  await saveProfileLook('lena', look);
  // `own` is removed before the texts are compared, so the second call finds the memo of the first
  // and sends nothing.
  expect(backend.sent).toEqual([{ look }]);
});

test.each([
  ['the backend refused it', { data: null, error: { message: 'no' } }],
  ['there was no profile to update', { data: [], error: null }],
])('a look is sent again after %s', async (_reason, answer) => {
  // Neither answer may write the memo: an error is thrown before that step, and an empty `data`
  // means that no row was changed.
  backend.answer = answer;
  await saveProfileLook('lena', look);
  backend.answer = ROW;
  await saveProfileLook('lena', look);
  expect(backend.sent).toHaveLength(2);
});

test('a look shows the first twelve subjects', () => {
  const subjects = Array.from({ length: 15 }, () => buildSubject());
  expect(buildProfileLook(settings, subjects).subjects).toHaveLength(12);
});

test('a look from another device is cut down to what can be shown', () => {
  const icon = look.subjects[0].icon;
  const raw = {
    colorTheme: 'forest',
    customHue: 360,
    bgPattern: 'stripes',
    homeWallpaper: 'photo',
    homeEmojis: 'x'.repeat(30),
    subjects: [
      { icon, color: '#AA00ff' },
      { icon, color: 'red' },
      { icon: 'toString', color: '#000000' },
      null,
    ],
  };
  // The hue 360 is just outside the range, which ends below 360. 'toString' is no icon name,
  // although every object inherits a property of that name.
  expect(normalizeProfileLook(raw)).toEqual({
    colorTheme: 'forest',
    customHue: undefined,
    bgPattern: 'none',
    homeWallpaper: 'none',
    homeEmojis: 'x'.repeat(24),
    subjects: [{ icon, color: '#AA00ff' }],
  });
});

test.each([[null], ['forest'], [{ colorTheme: 'toString' }], [{}]])(
  'without a valid theme there is no look: %j',
  (raw) => {
    expect(normalizeProfileLook(raw)).toBeNull();
  },
);
