import { render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { ImprintPage, PrivacyPage } from './LegalPages.tsx';
import { BUILTIN_LEGAL_TEXTS } from './useLegalTexts.ts';

afterEach(() => vi.restoreAllMocks());

test('a browser shows the built-in privacy statement for the web without a request', () => {
  const fetching = vi.spyOn(globalThis, 'fetch');
  render(<PrivacyPage />);

  screen.getByRole('heading', { name: 'Datenschutzerklärung (Web)' });
  expect(fetching).not.toHaveBeenCalled();
});

test('in the privacy statement, websites open in a new window, but e-mail addresses do not', () => {
  render(<PrivacyPage />);
  expect(screen.getByRole('link', { name: /Beschwerdeseite/ }).getAttribute('rel')).toBe(
    'noopener noreferrer',
  );
  expect(screen.getAllByRole('link', { name: /@/ })[0].hasAttribute('target')).toBe(false);
});

test('the native app replaces its built-in privacy statement with the one from the website', async () => {
  pretendNativeShell('ios');
  const datenschutzApp = { ...BUILTIN_LEGAL_TEXTS.datenschutzApp, stand: 'Stand: 1. Mai 2030' };
  const fetching = vi
    .spyOn(globalThis, 'fetch')
    .mockResolvedValue(Response.json({ ...BUILTIN_LEGAL_TEXTS, datenschutzApp }));
  render(<PrivacyPage />);

  screen.getByRole('heading', { name: 'Datenschutzerklärung (App)' });
  await screen.findByText('Stand: 1. Mai 2030');
  expect(fetching.mock.calls).toEqual([
    ['https://app.pultino.example/legal.json', { cache: 'no-store' }],
  ]);
});

test.each([
  ['an error status', new Response('', { status: 404 }), /unbrauchbar/],
  ['another format', Response.json({ format: 2 }), /unbrauchbar/],
  ['a page in place of the file', new Response('<!doctype html>'), /nicht nachgeladen/],
])('the app keeps the built-in text after %s', async (_case, answer, warning) => {
  pretendNativeShell('android');
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(answer);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  render(<ImprintPage />);

  await waitFor(() => expect(warn.mock.calls[0][0]).toMatch(warning));
  screen.getByRole('heading', { name: 'Anbieter' });
});
