import { beforeEach, expect, test, vi } from 'vitest';

beforeEach(() => {
  vi.resetModules();
  localStorage.clear();
  document.documentElement.removeAttribute('data-mode');
});

test.each<[stored: string | null, systemIsDark: boolean, mode: string | undefined]>([
  [null, true, 'dark'],
  [null, false, undefined],
  ['{"theme":"dark"}', false, 'dark'],
  ['{"theme":"light"}', true, undefined],
  ['{"theme":"auto"}', true, 'dark'],
  ['{}', true, 'dark'],
  ['kein JSON', true, undefined],
])('stored %s, dark system %s: mode %s', async (stored, systemIsDark, mode) => {
  if (stored) localStorage.setItem('merkheft:settings', stored);
  vi.stubGlobal('matchMedia', () => ({ matches: systemIsDark }));
  await import('./prePaint.ts');
  expect(document.documentElement.dataset.mode).toBe(mode);
});
