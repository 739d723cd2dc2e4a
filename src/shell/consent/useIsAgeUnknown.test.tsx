import { renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { newId } from '#/data/base/newId.ts';
import { refreshParentConsent } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsAgeUnknown } from './useIsAgeUnknown.ts';

const read = vi.fn();

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  openBackend: async () => ({
    auth: {
      getSession: async () => ({ data: { session: { user: useAppStore.getState().authUser } } }),
    },
    rpc: () => ({ abortSignal: () => ({ throwOnError: read }) }),
  }),
}));

const UNKNOWN = { data: { needs_parent_consent: null, allowed: false } };

test.each([
  { answer: 'no age', read2: async () => UNKNOWN, isUnknown: true },
  // The answer from before the sync no longer counts, since the sync sends the age.
  { answer: 'only an error', read2: () => Promise.reject(), isUnknown: false },
])('if the backend answers with $answer after a sync, isUnknown is $isUnknown', async (row) => {
  useAppStore.setState({ authUser: { id: newId() }, lastSyncedAt: null });
  read.mockReset().mockResolvedValueOnce(UNKNOWN).mockImplementation(row.read2);
  await refreshParentConsent();
  useAppStore.setState({ lastSyncedAt: 1 });
  const { result } = renderHook(useIsAgeUnknown);

  await waitFor(() => expect(read).toHaveBeenCalledTimes(2));
  await new Promise((done) => setTimeout(done));
  await waitFor(() => expect(result.current).toBe(row.isUnknown));

  read.mockResolvedValue(UNKNOWN);
  document.dispatchEvent(new Event('visibilitychange'));
  await waitFor(() => expect(result.current, 'back on the page').toBe(true));
});
