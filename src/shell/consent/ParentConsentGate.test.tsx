import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { now, setClock } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { newId } from '#/data/base/newId.ts';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { type ConsentGate, ParentConsentGate } from './ParentConsentGate.tsx';

const UNDER_16 = { needs_parent_consent: true, allowed: false };

/** What the backend returns. */
let verdict: object;
const readVerdict = vi.fn(async () => ({ data: verdict }));
const sendMail = vi.fn();

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  openBackend: async () => fakeBackend(),
}));

function fakeBackend() {
  return {
    auth: {
      getSession: async () => ({ data: { session: { user: useAppStore.getState().authUser } } }),
    },
    rpc: () => ({ abortSignal: () => ({ throwOnError: readVerdict }) }),
    functions: { invoke: sendMail },
  };
}

function showGate(mode: ConsentGate['mode']) {
  render(
    <ParentConsentGate mode={mode} hint="Beitreten geht schon.">
      Deine Klasse
    </ParentConsentGate>,
  );
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

function askParents(address: string) {
  fireEvent.change(screen.getByLabelText('E-Mail-Adresse deiner Eltern'), {
    target: { value: address },
  });
  press('E-Mail schicken');
}

beforeEach(async () => {
  await startWithYear();
  useAppStore.setState({ authUser: { id: newId() } });
  sendMail.mockReset();
});
afterEach(() => setClock(null));

test.each<[mode: ConsentGate['mode'], answer: object, title: string, hasSection: boolean]>([
  ['block', UNDER_16, 'Frag kurz deine Eltern', false],
  ['notice', UNDER_16, 'Frag kurz deine Eltern', true],
  ['block', { ...UNDER_16, status: 'revoked' }, 'Deine Eltern haben nicht zugestimmt', false],
  ['block', { needs_parent_consent: null, allowed: false }, 'Wie alt bist du?', false],
])('mode "%s", %j: title "%s", section shown: %s', async (mode, answer, title, hasSection) => {
  verdict = answer;
  showGate(mode);

  await screen.findByRole('heading', { name: title });
  screen.getByText('Beitreten geht schon.');
  expect(screen.queryByText('Deine Klasse') !== null).toBe(hasSection);
});

test('the pupil asks the parents by mail, and the section opens once they have consented', async () => {
  verdict = UNDER_16;
  showGate('block');
  await screen.findByText('Frag kurz deine Eltern');

  const refusal = { error: 'Bitte gib eine gültige E-Mail-Adresse ein.' };
  sendMail.mockResolvedValueOnce({ error: new Error(), response: Response.json(refusal) });
  askParents('mama@home');
  await screen.findByText(refusal.error);

  sendMail.mockResolvedValueOnce({});
  const mail = { parent_email: 'mama@example.de', last_sent_at: new Date(now()).toISOString() };
  verdict = { ...UNDER_16, status: 'pending', ...mail };
  askParents('mama@example.de');
  await screen.findByText(/Die E-Mail ging an m•••@example.de/);
  expect(sendMail).toHaveBeenLastCalledWith('parent-consent', {
    body: { action: 'request', parentEmail: 'mama@example.de' },
  });
  const resend = screen.getByRole('button', { name: /^Nochmal senden in \d+ s/ });
  expect(resend).toHaveProperty('disabled', true);

  vi.spyOn(console, 'warn').mockReturnValueOnce();
  readVerdict.mockRejectedValueOnce(new Error('Failed to fetch'));
  press('Schon zugestimmt?');
  await screen.findByText(/Bist du online\?/);

  verdict = { ...UNDER_16, status: 'granted', allowed: true };
  press('Schon zugestimmt?');
  await screen.findByText('Deine Klasse');
  expect(screen.queryByRole('heading')).toBeNull();
});

test('a second mail that fails is not reported as sent', async () => {
  verdict = { ...UNDER_16, status: 'pending', parent_email: 'mama@example.de' };
  showGate('block');
  const resend = await screen.findByRole('button', { name: 'Nochmal senden' });
  sendMail.mockResolvedValueOnce({});
  fireEvent.click(resend);
  await screen.findByText(/^E-Mail ist raus/);

  sendMail.mockResolvedValueOnce({ error: new Error('Failed to fetch') });
  fireEvent.click(resend);
  await screen.findByRole('alert');
  expect(screen.queryByText(/^E-Mail ist raus/)).toBeNull();
});

test('if the clock is slow, so that the last mail seems sent in the future, sending again stays possible', async () => {
  const mailTime = now() + 5 * MINUTE_MS;
  verdict = {
    ...UNDER_16,
    status: 'pending',
    parent_email: 'mama@example.de',
    last_sent_at: new Date(mailTime).toISOString(),
  };
  showGate('block');
  const resend = await screen.findByRole('button', { name: 'Nochmal senden' });
  // If the wait were calculated again now, it would lock the button.
  setClock(mailTime - MINUTE_MS);
  fireEvent(document, new Event('visibilitychange'));
  expect(resend).toHaveProperty('textContent', 'Nochmal senden');
});

test('a birth date that cannot be sent is kept on the device, with an error message', async () => {
  verdict = { needs_parent_consent: null, allowed: false };
  showGate('block');

  const field = await screen.findByLabelText('Wann hast du Geburtstag?');
  fireEvent.change(field, { target: { value: '2005-04-01' } });
  press('Speichern');
  await screen.findByText(/Bist du online\?/);
  expect(useAppStore.getState().settings?.birthDate).toBe('2005-04-01');

  verdict = { needs_parent_consent: false, allowed: true };
  press('Speichern');
  await screen.findByText('Deine Klasse');
});
