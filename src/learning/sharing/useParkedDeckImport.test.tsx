import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { MemoryRouter, type NavigateFunction, useLocation, useNavigate } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { PARKED_DECK_KEY, useParkedDeckImport } from './useParkedDeckImport.ts';

const importDeck = vi.fn();
const deckCode = btoa(JSON.stringify({ name: 'Unit 4', cards: [{ front: 'cat', back: 'Katze' }] }));

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  importDeck.mockReset().mockResolvedValue({ id: 'deck-1' });
  useAppStore.setState({ importDeck });
});

afterEach(() => useAppStore.setState(useAppStore.getInitialState(), true));

const setUp = (settings: Partial<AppSettings>) =>
  useAppStore.setState({ settings: { ...DEFAULT_SETTINGS, id: 'app', ...settings } });

test('a shared deck is imported once setup and demo are over, and a failed import is repeated on the next page', async () => {
  writeStored(PARKED_DECK_KEY, deckCode);
  setUp({ onboarded: false });
  const { result } = renderApp();
  act(() => setUp({ onboarded: true, demo: true }));
  expect(importDeck).not.toHaveBeenCalled();

  importDeck.mockRejectedValueOnce(new Error('The disk is full'));
  act(() => setUp({ onboarded: true }));
  await waitFor(() => expect(console.warn).toHaveBeenCalled());
  expect(readStored(PARKED_DECK_KEY)).toBe(deckCode);

  act(() => void result.current.navigate('/noten'));
  await waitFor(() => expect(result.current.path).toBe('/karteikarten/deck-1'));
  expect(importDeck.mock.lastCall?.[0]).toMatchObject({ name: 'Unit 4' });
  expect(readStored(PARKED_DECK_KEY)).toBeNull();
});

test('a stored deck code that cannot be read is removed', async () => {
  writeStored(PARKED_DECK_KEY, 'z_kaputt');
  setUp({ onboarded: true });
  renderApp();
  await waitFor(() => expect(readStored(PARKED_DECK_KEY)).toBeNull());
  expect(importDeck).not.toHaveBeenCalled();
});

function renderApp() {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter>{children}</MemoryRouter>
  );
  return renderHook(useAppPage, { wrapper });
}

function useAppPage(): { path: string; navigate: NavigateFunction } {
  useParkedDeckImport();
  return { path: useLocation().pathname, navigate: useNavigate() };
}
