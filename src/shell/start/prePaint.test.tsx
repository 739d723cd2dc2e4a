import { beforeEach, expect, test, vi } from 'vitest';

beforeEach(() => {
  vi.resetModules();
  localStorage.clear();
  document.documentElement.removeAttribute('data-mode');
  vi.stubGlobal('CSS', { supports: () => false });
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

test("the page follows an iPhone's text size", async () => {
  vi.stubGlobal('CSS', { supports: () => true });
  const sizes = vi.spyOn(window, 'getComputedStyle');
  const choose = (fontSize: string) => sizes.mockReturnValue({ fontSize } as CSSStyleDeclaration);
  const scale = () => document.documentElement.style.getPropertyValue('--system-scale');

  choose('17px');
  await import('./prePaint.ts');
  expect(scale()).toBe('1');
  choose('25.5px');
  document.dispatchEvent(new Event('visibilitychange'));
  expect(scale()).toBe('1.5');
  sizes.mockRestore();
});
