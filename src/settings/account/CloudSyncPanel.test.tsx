/*
 * Tests the account panel through the texts and buttons that a pupil sees, on top of the real
 * store. Each test first puts the state it needs into the store, with stubs in place of actions
 * such as signIn, and then renders the panel. The store and the mocks are set back before each
 * test, so neither state nor counted calls carry over. The cases cover the ways to sign in, giving
 * up a running sign-in, the manual download and the messages about synchronisation.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { logEvent } from '#/data/clients/eventLog.ts';
import { isAndroid } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { runBackHandlers } from '#/shell/layers/backHandler.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { CloudSyncPanel } from './CloudSyncPanel.tsx';

vi.mock('#/data/clients/eventLog.ts');
// Keeps the module's real functions, but lets a test override one of them, as isAndroid is below.
vi.mock('#/data/device/platform.ts', { spy: true });
// The rest of the module stays real. Without this flag the panel would show just the note that
// accounts are not set up here.
vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  isBackendConfigured: true,
}));

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

function type(label: string, value: string) {
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
}

beforeEach(() => {
  // The second argument replaces the whole state instead of merging into it, so nothing that a
  // test has set is left behind. With loginKnown false, a signed-out panel would stop at its
  // loading line.
  useAppStore.setState({ ...useAppStore.getInitialState(), loginKnown: true }, true);
  vi.resetAllMocks();
});

// The columns after the name are inDataSection, onAndroid and the expected result. Either of the
// first two being true is enough to hide Apple's button.
test.each([
  ['the profile in a browser', false, false, true],
  ['the profile in the Android app', false, true, false],
  ['the data section', true, false, false],
])('whether %s offers to sign in with Apple', (_place, inDataSection, onAndroid, hasApple) => {
  vi.mocked(isAndroid).mockReturnValue(onAndroid);
  render(<CloudSyncPanel inDataSection={inDataSection} />);

  expect(screen.queryByText('Mit Apple anmelden') !== null).toBe(hasApple);
});

test('a pupil whose login is still being renewed is not asked to sign in', () => {
  useAppStore.setState({ loginKnown: false });
  render(<CloudSyncPanel />);
  screen.getByText('Einen Moment …');
  expect(screen.queryByRole('button', { name: 'Anmelden' })).toBeNull();
});

test.each([
  ['with entries comes', true, 'kommt in dieses Konto.'],
  [
    'that was only set up comes into an account without one',
    false,
    'kommt in dieses Konto, wenn es noch keinen Planer hat.',
  ],
])('says that a planner %s', async (_planner, hasEntries, text) => {
  await startWithYear();
  // Added long after the setup.
  if (hasEntries) await db.subjects.add(buildSubject());
  // The flag is set after the restart, so that the panel gets as far as the sign-in and its text
  // about the planner, whatever the restart leaves in that field.
  await restart();
  useAppStore.setState({ loginKnown: true });
  render(<CloudSyncPanel />);
  await screen.findByText(`Der Planer auf diesem Gerät ${text}`);
});

test.each([
  ['leaving the settings gives up a sign-in that is still running', false, false, 1],
  ['so does going back', true, false, 1],
  ['leaving the settings leaves a question about the planners open', false, true, 0],
])('%s', async (_what, goesBack, isAsked, calls) => {
  const signOut = vi.fn(async () => {});
  // This promise never settles, so the sign-in is still running when the test leaves or goes back.
  const signIn = vi.fn(() => new Promise<null>(() => {}));
  useAppStore.setState({ signIn, signOut });
  const { unmount } = render(<CloudSyncPanel />);

  // The first press opens the form. By the second, the buttons of the first view are gone and the
  // same name belongs to the submit button.
  press('Anmelden');
  type('E-Mail', 'mia@example.de');
  type('Passwort', 'geheim');
  press('Anmelden');
  await vi.waitFor(() => expect(signIn).toHaveBeenCalled());
  const accountQuestion = { kind: 'unchecked' as const, user: { id: 'mia' } };
  // An open question about the planners turns the expected number of signOut calls from 1 to 0:
  // the pupil must still be able to answer it after leaving the settings.
  if (isAsked) useAppStore.setState({ accountQuestion });
  // Inside act, React finishes the updates and the clean-up of effects before the calls are
  // counted.
  if (goesBack) act(runBackHandlers);
  else unmount();
  expect(signOut).toHaveBeenCalledTimes(calls);
});

test('a failed sign-in shows the reason and keeps what was typed', async () => {
  const signIn = vi.fn(async () => 'E-Mail oder Passwort ist falsch.');
  useAppStore.setState({ signIn });
  render(<CloudSyncPanel />);

  press('Anmelden');
  type('E-Mail', 'mia@example.de');
  // The blanks are deliberate: they may belong to the password, so the store must receive them
  // untrimmed.
  type('Passwort', ' geheim ');
  press('Anmelden');
  await screen.findByText('E-Mail oder Passwort ist falsch.');
  expect(signIn).toHaveBeenCalledWith('mia@example.de', ' geheim ');
  expect(logEvent).toHaveBeenCalledWith('warn', 'login', 'E-Mail oder Passwort ist falsch.');

  // Going back and switching to registration unmounts the form and mounts it again, which shows
  // that the address is kept outside it.
  press('Zurück');
  press('Neu registrieren');
  screen.getByDisplayValue('mia@example.de');
});

test.each([
  [true, 'Daten vom Server geladen!'],
  [false, 'Keine Cloud-Daten gefunden.'],
])('data loaded by a pull: %s; the message: %s', async (hasArrived, message) => {
  // The stub resolves to whether data has arrived, which decides between the two messages.
  useAppStore.setState({ authUser: { id: 'mia' }, pullFromCloud: async () => hasArrived });
  render(<CloudSyncPanel inDataSection />);

  press('+ Manuelle Aktionen anzeigen');
  press('Herunterladen');
  await screen.findByText(message);
});

test.each([
  ['has refused records', { hasRefusedRecords: true }],
  ['has no room for a record', { largeRecord: '„Referat“' }],
])('when the account %s, the panel does not say that everything is synchronised', (_why, state) => {
  // The connection is live on purpose: a record that stays behind must outrank it in the badge as
  // well as in the note.
  useAppStore.setState({ authUser: { id: 'mia' }, liveSync: 'live', ...state });
  render(<CloudSyncPanel />);

  screen.getByText('Nicht alles wird abgeglichen');
  expect(screen.queryByText(/Abgleich aktiv|automatisch/)).toBeNull();
});

// The last request has failed in both rows; in the second, the missing network must win and show
// 'Offline'.
test.each<[when: string, isOnline: boolean, liveSync: 'live' | 'error', badge: string]>([
  ['a request has failed', true, 'live', 'Abgleich steht aus'],
  ['there is no network', false, 'error', 'Offline'],
])('when %s, the panel says that the data is safe', (_when, isOnline, liveSync, badge) => {
  // navigator.onLine is a read-only getter and cannot simply be assigned, so the getter itself is
  // replaced.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  useAppStore.setState({ authUser: { id: 'mia' }, liveSync, syncStatus: 'error' });
  render(<CloudSyncPanel />);

  screen.getByText(badge);
  screen.getByText(/auf diesem Gerät sicher/);
});
