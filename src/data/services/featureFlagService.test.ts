import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const HOUR_MS = 3_600_000;
const NOW = Date.parse('2026-10-01T10:00:00Z');

const readPublicRows = vi.fn<() => Promise<object[]>>();
const backend = { isConfigured: true };

vi.mock('../clients/backend.ts', () => ({
  get isBackendConfigured() {
    return backend.isConfigured;
  },
  readPublicRows: () => readPublicRows(),
}));

/** Loads the service anew, as a page load does; the device storage stays. */
async function startPage(time: number) {
  vi.resetModules();
  const { setClock } = await import('../base/clock.ts');
  setClock(time);
  return { setClock, ...(await import('./featureFlagService.ts')) };
}

function answer(key: string, enabled: boolean) {
  readPublicRows.mockResolvedValue([{ key, enabled }]);
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  answer('feedback', false);
});

afterEach(() => {
  readPublicRows.mockReset();
  localStorage.clear();
  backend.isConfigured = true;
});

test('flags are requested once an hour, also across page loads, and simultaneous calls share a request', async () => {
  const first = await startPage(NOW);
  expect(first.knownFeatureFlags().feedback).toBe(true);
  const both = await Promise.all([first.fetchFeatureFlags(), first.fetchFeatureFlags(true)]);
  expect(both.map(({ feedback }) => feedback)).toEqual([false, false]);

  const reloaded = await startPage(NOW + HOUR_MS - 1);
  expect(reloaded.knownFeatureFlags().feedback).toBe(false);
  await reloaded.fetchFeatureFlags();
  expect(readPublicRows).toHaveBeenCalledTimes(1);

  reloaded.setClock(NOW + HOUR_MS);
  await reloaded.fetchFeatureFlags();
  expect(readPublicRows).toHaveBeenCalledTimes(2);
});

test('a failed fetch keeps the old flags, and the next call tries again', async () => {
  const { fetchFeatureFlags, setClock } = await startPage(NOW);
  await fetchFeatureFlags();
  const stored = localStorage.getItem('pultino.featureFlags');

  setClock(NOW + HOUR_MS);
  readPublicRows.mockRejectedValueOnce(new Error('offline'));
  expect((await fetchFeatureFlags()).feedback).toBe(false);
  expect(localStorage.getItem('pultino.featureFlags')).toBe(stored);

  answer('feedback', true);
  expect((await fetchFeatureFlags()).feedback).toBe(true);
});

test('without a backend, the default flags are used', async () => {
  backend.isConfigured = false;
  const { fetchFeatureFlags } = await startPage(NOW);
  expect((await fetchFeatureFlags()).feedback).toBe(true);
  expect(readPublicRows).not.toHaveBeenCalled();
});
