import { expect, test, vi } from 'vitest';
import { deleteDeckShare, fetchIncomingDeckShares } from '../../services/deckShareService.ts';
import type { IncomingDeckShare } from '../core/types.ts';
import { useAppStore } from '../store.ts';

vi.mock('../../services/deckShareService.ts');

test('a share that is removed while the list loads does not come back with the list', async () => {
  const share = { id: 'share' } as IncomingDeckShare;
  const answer = Promise.withResolvers<IncomingDeckShare[]>();
  vi.mocked(fetchIncomingDeckShares).mockReturnValue(answer.promise);
  useAppStore.setState({ authUser: { id: 'lena' }, incomingDeckShares: [share] });

  const loading = useAppStore.getState().loadDeckShares();
  await vi.waitFor(() => expect(fetchIncomingDeckShares).toHaveBeenCalled());
  await useAppStore.getState().dismissDeckShare('share');
  answer.resolve([share]);
  await loading;

  expect(useAppStore.getState().incomingDeckShares).toEqual([]);
});

test('a removed share that the backend still lists is not offered again, but deleted again', async () => {
  const share = { id: 'dismissed offline' } as IncomingDeckShare;
  vi.mocked(fetchIncomingDeckShares).mockResolvedValue([share]);
  useAppStore.setState({ authUser: { id: 'lena' }, incomingDeckShares: [share] });
  vi.mocked(deleteDeckShare).mockReturnValueOnce(new Promise(() => {}));
  void useAppStore.getState().dismissDeckShare(share.id);
  expect(useAppStore.getState().incomingDeckShares).toEqual([]);
  await vi.waitFor(() => expect(deleteDeckShare).toHaveBeenCalled());
  vi.mocked(deleteDeckShare).mockClear();

  await useAppStore.getState().loadDeckShares();
  expect(useAppStore.getState().incomingDeckShares).toEqual([]);
  expect(deleteDeckShare).toHaveBeenCalledWith(share.id);
});
