import { fireEvent, render, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { refreshAiQuota } from '#/data/services/aiQuotaService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { AiQuotaChip } from './AiQuotaChip.tsx';

const MONTHLY = { source: 'monthly', limit_count: 1000, resets_at: '2026-10-31T23:00:00Z' };
const UNLIMITED = { source: 'unlimited', remaining: null, expires_at: '2027-07-31T22:00:00Z' };

/** What the backend returns; null while nobody is signed in. */
let rows: object[] | null;

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  mayHaveSession: () => rows !== null,
  openBackend: async () => ({
    auth: { getSession: async () => ({ data: { session: { user: { id: 'ada' } } } }) },
    rpc: async () => ({ data: rows }),
  }),
}));

test.each<[state: string, answer: object[] | null, text: string]>([
  ['signed out', null, 'Melde dich an'],
  ['no answer', [], 'Der Stand konnte gerade nicht geladen werden.'],
  ['almost used up', [{ ...MONTHLY, remaining: 4 }], '1 % übrigneu ab 1. November'],
  ['unlimited', [UNLIMITED], 'bis 1. August 2027'],
])('%s: a tap shows the details, and scrolling closes them', async (_state, answer, text) => {
  rows = answer;
  await refreshAiQuota();
  render(<AiQuotaChip />, { wrapper: MemoryRouter });

  const chip = screen.getByRole('button', { name: 'KI-Kontingent' });
  fireEvent.click(chip);
  expect((await screen.findByRole('dialog')).textContent).toContain(text);
  fireEvent.scroll(chip);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('after signing out, the quota of the account is no longer shown', async () => {
  rows = [{ ...MONTHLY, remaining: 4 }];
  useAppStore.setState({ authUser: { id: 'ada' } });
  await refreshAiQuota();
  rows = null;
  useAppStore.setState({ authUser: null });
  render(<AiQuotaChip />, { wrapper: MemoryRouter });
  fireEvent.click(screen.getByRole('button', { name: 'KI-Kontingent' }));
  await screen.findByText(/Melde dich an/);
});

test('the link to the settings asks before it leaves a form; during the setup there is no link', async () => {
  rows = [{ ...MONTHLY, remaining: 4 }];
  useAppStore.setState({ settings: { id: 'app', ...DEFAULT_SETTINGS, onboarded: true } });
  await refreshAiQuota();
  const withRoutes = (chip: ReactElement) => (
    <>
      {chip}
      <Routes>
        <Route path="/" element="Formular" />
        <Route path="/einstellungen" element="Die Einstellungen" />
      </Routes>
    </>
  );
  const wrapper = MemoryRouter;
  const { rerender } = render(withRoutes(<AiQuotaChip place="setup" />), { wrapper });
  fireEvent.click(screen.getByRole('button', { name: 'KI-Kontingent' }));
  expect(screen.queryByRole('link')).toBeNull();

  rerender(withRoutes(<AiQuotaChip place="form" />));
  fireEvent.click(screen.getByRole('link', { name: 'Einstellungen' }));
  screen.getByText('Formular');
  await answerQuestion('Verlassen');
  await screen.findByText('Die Einstellungen');
});
