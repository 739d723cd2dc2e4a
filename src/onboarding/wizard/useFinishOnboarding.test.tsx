import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import {
  withClassLetter,
  withGrade,
  withOwnSubject,
  withRegion,
} from '#/schools/yearSetup/yearAnswers.ts';
import { readPendingInvite, savePendingInvite } from '#/shell/links/invites.ts';
import { restart } from '#/testing/testStore.ts';
import { NO_ANSWERS, type OnboardingAnswers } from '../answers/answers.ts';
import { useFinishOnboarding } from './useFinishOnboarding.ts';

const { rpc, invoke } = vi.hoisted(() => ({ rpc: vi.fn(), invoke: vi.fn() }));
vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original()),
  openBackend: async () => ({ rpc, functions: { invoke } }),
}));
vi.mock('#/data/services/signedInService.ts', () => ({ signedIn: async () => null }));
vi.mock('#/data/services/featureFlagService.ts', () => ({
  fetchFeatureFlags: async () => ({ schoolLocationCheck: true }),
}));

const persist = vi.fn(async () => true);
Object.assign(navigator, { storage: { persist } });
const SUMMER = {
  id: 'summer',
  startDate: '2025-08-01',
  endDate: '2025-09-15',
  name: [{ language: 'DE', text: 'Sommerferien' }],
};
vi.stubGlobal('fetch', async () => Response.json([SUMMER]));

const inBavaria = withRegion(
  { ...NO_ANSWERS, startYear: 2025 },
  { country: 'DE', subdivision: 'DE-BY' },
);
const answers = withOwnSubject(withGrade(inBavaria, 9), 'Werken');

beforeEach(async () => {
  setClock(new Date(2026, 3, 20).getTime());
  persist.mockClear();
  rpc.mockReset().mockResolvedValue({ error: null });
  await db.delete({ disableAutoOpen: false });
  await restart();
});
afterEach(() => setClock(null));

/** Returns a function that finishes the setup, and that can be called again with other answers. */
function openSetup(isSignedIn = false) {
  if (isSignedIn) useAppStore.setState({ authUser: { id: 'mia' } });
  const { result, rerender } = renderHook(
    (given: OnboardingAnswers) => useFinishOnboarding(given),
    {
      initialProps: answers,
    },
  );
  return async (given: OnboardingAnswers) => {
    rerender(given);
    await act(() => result.current.run());
    return result.current.error;
  };
}

/** The requests that the setup has sent to the backend, one for each attempt. */
const sent = () =>
  rpc.mock.calls.filter(([name]) => name === 'finish_general_onboarding').map(([, sent]) => sent);

test.each([
  [12, 2],
  [13, 4],
])('after the setup in grade %i in spring, half-year %i is active', async (grade, term) => {
  expect(await openSetup()(withGrade(inBavaria, grade))).toBeNull();
  expect(useAppStore.getState().activeTerm).toBe(term);
});

test('without an account, everything is stored on the device only, and the browser is asked not to delete it', async () => {
  // The settings already exist when the pupil has changed the kinds of grades in the setup.
  await db.settings.put({ ...DEFAULT_SETTINGS, id: 'app' });
  await openSetup()(answers);
  expect(rpc).not.toHaveBeenCalled();
  expect(await db.subjects.toArray()).toMatchObject([{ name: 'Werken' }]);
  expect(await db.settings.get('app')).toMatchObject({ onboarded: true, classLevel: '9' });
  expect(persist).toHaveBeenCalledOnce();
});

test('the planner does not ask again for the class of a link that the setup has proposed', async () => {
  const invite = { type: 'class', className: '9b', cohort: null, createdAt: 0 } as const;
  savePendingInvite(invite);
  await openSetup()(answers);
  expect(readPendingInvite()).toEqual(invite);
  await openSetup(true)(answers);
  expect(readPendingInvite()).toBeNull();
});

test('a failed attempt stores nothing on the device, and the same answers are sent again with the same id', async () => {
  const finish = openSetup(true);
  rpc.mockResolvedValue({ error: { message: 'Failed to fetch' } });
  expect(await finish(answers)).toMatch(/^Die Verbindung ist abgebrochen\./);
  expect(await db.schoolYears.count()).toBe(0);

  setClock(new Date(2026, 3, 20, 1).getTime());
  await finish({ ...answers });
  await finish({ ...answers, name: 'Lena' });
  const [first, second, third] = sent();
  expect(first).toMatchObject({ p_release_date: '2025-08-01', p_archive_previous: false });
  expect([second.p_request_id, second.p_year]).toEqual([first.p_request_id, first.p_year]);
  expect(third.p_request_id).not.toBe(first.p_request_id);
});

test.each([
  ['the federal state', withGrade(NO_ANSWERS, 9)],
  ['the grade level', inBavaria],
])('the setup cannot be finished without %s', async (_what, missing) => {
  expect(await openSetup()(missing)).toBe(
    'Wähle zuerst dein Bundesland und deine Jahrgangsstufe aus.',
  );
});

test.each([
  ['Du bist zu weit von der Schule entfernt.', /entfernt\.$/],
  ['Die Cloud-Verbindung ist gerade nicht verfügbar.', /^Die Verbindung/],
  ['', /^Die Einrichtung konnte nicht vollständig gespeichert werden\.$/],
])('the pupil is told what the error "%s" means', async (message, text) => {
  rpc.mockResolvedValue({ error: { message, code: 'P0001' } });
  expect(await openSetup(true)(answers)).toMatch(text);
});

type Locate = (found: (position: object) => void, denied: () => void) => void;

test.each<[rule: string, getCurrentPosition: Locate, latitude: number | null]>([
  ['is sent along', (found) => found({ coords: { latitude: 48, longitude: 11 } }), 48],
  ['may be denied', (_found, denied) => denied(), null],
])(
  'when joining a class, the pupil’s position %s, and the class is told who wants to join',
  async (_rule, getCurrentPosition, latitude) => {
    Object.assign(navigator, { geolocation: { getCurrentPosition } });
    invoke.mockClear();
    rpc.mockResolvedValue({ data: { class: 'requested', requestId: 'knock' } });
    await openSetup(true)(withClassLetter({ ...answers, schoolId: 'goethe' }, 'b'));

    expect(sent()[0].p_group_selection).toMatchObject({ classLetter: 'b', latitude });
    const body = { type: 'class_join_request', requestId: 'knock' };
    expect(invoke.mock.calls).toContainEqual(['social-notify', { body }]);
  },
);
