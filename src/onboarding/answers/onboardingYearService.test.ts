import { beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import {
  NO_ANSWERS,
  withClassLetter,
  withGrade,
  withRegion,
  withSubjectToggled,
} from './answers.ts';
import {
  finishFailureText,
  type OnboardingYearMemo,
  prepareOnboardingYear,
  storeOnboardingYear,
} from './onboardingYearService.ts';

const { rpc, invoke } = vi.hoisted(() => ({ rpc: vi.fn(), invoke: vi.fn() }));
vi.mock('#/data/clients/backend.ts', () => ({
  openBackend: async () => ({ rpc, functions: { invoke } }),
}));
vi.mock('#/data/services/signedInService.ts', () => ({ signedIn: async () => null }));
vi.mock('#/data/services/featureFlagService.ts', () => ({
  fetchFeatureFlags: async () => ({ schoolLocationCheck: true }),
}));

const SUMMER = {
  id: 'summer',
  startDate: '2025-08-01',
  endDate: '2025-09-15',
  name: [{ language: 'DE', text: 'Sommerferien' }],
};
vi.stubGlobal('fetch', async () => Response.json([SUMMER]));

const MATHS = { name: 'Mathematik', short: 'M', category: 'hauptfach' } as const;
const inBavaria = withRegion(NO_ANSWERS, { country: 'DE', subdivision: 'DE-BY' });
const answers = withSubjectToggled(withGrade(inBavaria, 9), MATHS);
const signedIn = { authUser: { id: 'mia' }, settings: null, schoolYears: [] };
const signedOut = { ...signedIn, authUser: null };

beforeEach(async () => {
  await db.delete({ disableAutoOpen: false });
  setClock(new Date(2025, 9, 5).getTime());
  rpc.mockReset().mockResolvedValue({ error: null });
});

function sent(call: number) {
  const [name, parameters] = rpc.mock.calls[call];
  return { name, ...parameters };
}

test('without an account everything is stored on the device alone', async () => {
  // As after a change to the kinds of tests.
  await db.settings.put({ ...DEFAULT_SETTINGS, id: 'app' });
  await storeOnboardingYear(await prepareOnboardingYear(answers, signedOut, null), false);
  expect(rpc).not.toHaveBeenCalled();
  expect(await db.subjects.toArray()).toMatchObject([{ name: 'Mathematik' }]);
  expect(await db.settings.get('app')).toMatchObject({ onboarded: true, classLevel: '9' });
});

test('with an account the backend goes first, and a second try sends the very same', async () => {
  rpc.mockResolvedValueOnce({ error: { message: 'Failed to fetch' } });
  const first = await prepareOnboardingYear(answers, signedIn, null);
  await expect(storeOnboardingYear(first, true)).rejects.toThrow('Failed to fetch');
  expect(await db.schoolYears.count()).toBe(0);

  setClock(new Date(2025, 9, 5, 1).getTime());
  await storeOnboardingYear(await prepareOnboardingYear({ ...answers }, signedIn, first), true);
  expect(sent(0)).toMatchObject({
    name: 'finish_general_onboarding',
    p_release_date: '2025-08-01',
    p_archive_previous: false,
  });
  expect(sent(1)).toEqual(sent(0));
  expect(await db.schoolYears.count()).toBe(1);
});

test('another answer makes it another request', async () => {
  const requestId = ({ prepared }: OnboardingYearMemo) => prepared.requestId;
  const first = await prepareOnboardingYear(answers, signedIn, null);
  const second = await prepareOnboardingYear({ ...answers, name: 'Lena' }, signedIn, first);
  expect(requestId(second)).not.toBe(requestId(first));
});

test.each([
  ['the state', withGrade(NO_ANSWERS, 9)],
  ['the grade level', inBavaria],
])('nothing is prepared without %s', async (_what, missing) => {
  await expect(prepareOnboardingYear(missing, signedOut, null)).rejects.toThrow(
    'Wähle zuerst dein Bundesland und deine Jahrgangsstufe aus.',
  );
});

test.each([
  [new TypeError('Failed to fetch'), /^Die Verbindung ist abgebrochen\./],
  [new Error('TypeError: Load failed'), /^Die Verbindung/],
  [new Error('Du bist zu weit von der Schule entfernt.'), /entfernt\.$/],
  [new Error('Die Cloud-Verbindung ist gerade nicht verfügbar.'), /^Die Verbindung/],
  [new Error('Die Schule gibt es nicht mehr.'), /^Die Schule gibt es nicht mehr\.$/],
  [new Error(''), /^Die Einrichtung konnte nicht vollständig gespeichert werden\.$/],
])('%s', (cause, text) => {
  expect(finishFailureText(cause)).toMatch(text);
});

type Locate = (found: (position: object) => void, denied: () => void) => void;

test.each<[rule: string, getCurrentPosition: Locate, latitude: number | null]>([
  ['goes along', (found) => found({ coords: { latitude: 48, longitude: 11 } }), 48],
  ['may be denied', (_found, denied) => denied(), null],
])(
  'the position for a class %s; the class learns of a request',
  async (_rule, getCurrentPosition, latitude) => {
    vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } });
    invoke.mockClear();
    rpc.mockResolvedValue({ data: { class: 'requested', requestId: 'knock' } });
    const inClass = withClassLetter({ ...answers, schoolId: 'goethe' }, 'b');
    await storeOnboardingYear(await prepareOnboardingYear(inClass, signedIn, null), true);

    expect(sent(0).p_group_selection).toMatchObject({ classLetter: 'b', latitude });
    const body = { type: 'class_join_request', requestId: 'knock' };
    expect(invoke.mock.calls).toEqual([['social-notify', { body }]]);
  },
);
