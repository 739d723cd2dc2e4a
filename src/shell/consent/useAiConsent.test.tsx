import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { MemoryRouter, useLocation } from 'react-router';
import { beforeEach, expect, test, vi } from 'vitest';
import { now } from '#/data/base/clock.ts';
import { newId } from '#/data/base/newId.ts';
import { refreshParentConsent } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { type CheckConsent, useAiConsent } from './useAiConsent.tsx';

const WAITING = { needs_parent_consent: true, allowed: false };
const ALLOWED = { needs_parent_consent: true, allowed: true };

/** What the backend returns. */
let verdict: object;
let checkConsent: CheckConsent;
const action = vi.fn();
const onCancel = vi.fn();

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  openBackend: async () => ({
    auth: {
      getSession: async () => ({ data: { session: { user: useAppStore.getState().authUser } } }),
    },
    rpc: () => ({ abortSignal: () => ({ throwOnError: async () => ({ data: verdict }) }) }),
  }),
}));

const bornYearsAgo = (years: number) => `${new Date(now()).getFullYear() - years}-01-01`;
const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => fireEvent.click(button(name));

function typeBirthDate(value: string) {
  fireEvent.change(screen.getByLabelText('Wann hast du Geburtstag?'), { target: { value } });
}

function Feature({ knownBirthDate }: { knownBirthDate?: string }) {
  const gate = useAiConsent({ knownBirthDate });
  checkConsent = gate.checkConsent;
  return gate.modal;
}

function PhotoScreen() {
  const { modal } = useAiConsent({ onRefuse: onCancel });
  return (
    <>
      <output>{useLocation().pathname}</output>
      {modal}
    </>
  );
}

/** Starts an AI feature; `ended` is the promise that `checkConsent` returned. */
async function startFeature(knownBirthDate?: string) {
  const { unmount } = render(<Feature knownBirthDate={knownBirthDate} />);
  return act(async () => ({ ended: checkConsent(action, onCancel), unmount }));
}

async function signInAccepted(age: number, answer: object) {
  await useAppStore
    .getState()
    .setSettings({ birthDate: bornYearsAgo(age), aiConsentAccepted: true });
  useAppStore.setState({ authUser: { id: newId() } });
  verdict = answer;
}

beforeEach(async () => {
  await startWithYear();
  useAppStore.setState({ authUser: { id: newId() } });
  verdict = { needs_parent_consent: false, allowed: true };
  vi.clearAllMocks();
});

test('the first action waits until the pupil has accepted the notice, the next one starts at once', async () => {
  const { ended } = await startFeature();
  typeBirthDate(bornYearsAgo(4));
  expect(button('Verstanden & Aktivieren')).toHaveProperty('disabled', true);
  typeBirthDate(bornYearsAgo(13));
  expect(action).not.toHaveBeenCalled();
  press('Verstanden & Aktivieren');
  expect(await ended).toBe(true);

  expect(await (await startFeature()).ended).toBe(true);
  expect(action).toHaveBeenCalledTimes(2);
  expect(onCancel).not.toHaveBeenCalled();
});

test('without an account, the pupil only learns that one is needed', async () => {
  useAppStore.setState({ authUser: null });
  const { ended } = await startFeature(bornYearsAgo(17));
  screen.getByText('Die KI braucht ein Konto');
  press('Alles klar');
  expect(await ended).toBe(false);
  expect(onCancel).toHaveBeenCalledOnce();
});

test('a child learns that the AI is not for their age before being told to sign in', async () => {
  useAppStore.setState({ authUser: null });
  const { ended } = await startFeature(bornYearsAgo(10));
  screen.getByRole('heading', { name: 'Noch nicht freigeschaltet' });
  // Another birth date does not make the account dispensable.
  press('Geburtsdatum korrigieren');
  typeBirthDate(bornYearsAgo(17));
  press('Verstanden & Aktivieren');
  await screen.findByText('Die KI braucht ein Konto');
  press('Alles klar');
  expect(await ended).toBe(false);
  expect(action).not.toHaveBeenCalled();
});

test('at age 12, the birth date is saved, AI stays locked, and closing the dialog cancels the action', async () => {
  const { ended } = await startFeature();
  typeBirthDate(bornYearsAgo(12));
  press('Verstanden & Aktivieren');
  await screen.findByRole('heading', { name: 'Noch nicht freigeschaltet' });
  const saved = { birthDate: bornYearsAgo(12), aiConsentAccepted: true };
  expect(useAppStore.getState().settings).toMatchObject(saved);
  expect(onCancel).not.toHaveBeenCalled();

  press('Alles klar');
  expect(await ended).toBe(false);
  expect(onCancel).toHaveBeenCalledOnce();
  expect(action).not.toHaveBeenCalled();
});

test('a birth date that comes from the calling screen counts, and can be corrected', async () => {
  const { ended } = await startFeature(bornYearsAgo(11));
  press('Geburtsdatum korrigieren');
  typeBirthDate(bornYearsAgo(17));
  press('Verstanden & Aktivieren');
  expect(await ended).toBe(true);
});

test('a screen for photos asks as soon as it opens, but not for a birth date that is known', async () => {
  const gate = renderHook(() =>
    useAiConsent({ knownBirthDate: bornYearsAgo(17), onRefuse: onCancel }),
  );
  render(gate.result.current.modal);
  screen.getByRole('heading', { name: 'KI-Funktionen aktivieren' });
  expect(screen.queryByLabelText('Wann hast du Geburtstag?')).toBeNull();
  press('Abbrechen');
  await vi.waitFor(() => expect(onCancel).toHaveBeenCalledOnce());
});

test('nobody who signs in before entering anything is asked whether to leave the form', async () => {
  useAppStore.setState({ authUser: null });
  render(<PhotoScreen />, { wrapper: MemoryRouter });
  fireEvent.click(await screen.findByRole('link', { name: 'Anmelden' }));
  expect(screen.getByRole('status').textContent).toBe('/einstellungen');
  await vi.waitFor(() => expect(onCancel).toHaveBeenCalledOnce());
});

test('a child cannot enter an earlier birth date without the parents', async () => {
  useAppStore.setState({ authUser: { id: newId() } });
  verdict = { needs_parent_consent: null, allowed: false };
  await startFeature();
  verdict = WAITING;
  typeBirthDate(bornYearsAgo(12));
  press('Verstanden & Aktivieren');
  await screen.findByRole('heading', { name: 'Noch nicht freigeschaltet' });
  press('Geburtsdatum korrigieren');
  typeBirthDate(bornYearsAgo(17));
  await screen.findByText('Älter eintragen geht nur mit deinen Eltern');
  expect(await screen.findByRole('button', { name: 'Verstanden & Aktivieren' })).toHaveProperty(
    'disabled',
    true,
  );

  press('Doch nicht ändern');
  screen.getByDisplayValue(bornYearsAgo(12));
});

test.each<[end: string, finish: (unmount: () => void) => unknown, cancels: number]>([
  ['the pupil closes it', () => press('Schließen'), 1],
  ['the screen goes away', (unmount) => unmount(), 0],
  // The parents may agree hours later, when the pupil no longer expects the action.
  [
    'the parents agree',
    () => {
      verdict = ALLOWED;
      return act(refreshParentConsent);
    },
    0,
  ],
])('the parental consent dialog ends without the action when %s', async (_end, finish, cancels) => {
  await signInAccepted(14, WAITING);
  const { ended, unmount } = await startFeature();
  await screen.findByText('Frag kurz deine Eltern');
  await finish(unmount);

  expect(await ended).toBe(false);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(action).not.toHaveBeenCalled();
  expect(onCancel).toHaveBeenCalledTimes(cancels);
});

test('the waiting dialog notices that the parents have agreed elsewhere, and ends without the action', async () => {
  await signInAccepted(14, { ...WAITING, status: 'pending', parent_email: 'eltern@example.org' });
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { ended } = await startFeature();
  await screen.findByText('Wartet auf deine Eltern');
  verdict = ALLOWED;
  await act(() => vi.advanceTimersByTimeAsync(30_000));
  vi.useRealTimers();
  expect(await ended).toBe(false);
});

test('a consent that was withdrawn is noticed before the next request', async () => {
  await signInAccepted(14, ALLOWED);
  expect(await (await startFeature()).ended).toBe(true);

  verdict = { ...WAITING, status: 'revoked' };
  await startFeature();
  await screen.findByText('Deine Eltern haben nicht zugestimmt');
  expect(action).toHaveBeenCalledOnce();
});

test('nothing runs while the pupil has switched AI off', async () => {
  await useAppStore.getState().setSettings({ aiEnabled: false });
  await signInAccepted(17, ALLOWED);
  const { ended } = await startFeature();
  press('Alles klar');
  expect(await ended).toBe(false);
  expect(action).not.toHaveBeenCalled();
});
