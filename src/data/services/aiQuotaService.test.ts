import { expect, test, vi } from 'vitest';
import { knownAiQuota, refreshAiQuota } from './aiQuotaService.ts';
import { signedIn } from './signedInService.ts';

vi.mock('../clients/backend.ts', () => ({ mayHaveSession: () => true }));
vi.mock('./signedInService.ts');

test('without a network, the quota is shown as not available, not as loading', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(signedIn).mockRejectedValue(new Error('Keine Verbindung.'));
  await refreshAiQuota();
  expect(knownAiQuota()).toEqual({ status: 'error', quota: null });
});
