import { expect, test, vi } from 'vitest';
import type { Friend } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { readFriendDetails } from './useFriendDetails.ts';
import { usePresenceStore } from './usePresenceStore.ts';

const fetchFriendTimetables = vi.fn();
vi.mock('#/timetable/sharing/scheduleShareService.ts', () => ({ fetchFriendTimetables }));

test('a timetable that cannot be read stays unknown until the network is back', async () => {
  useAppStore.setState({ authUser: { id: 'me' }, friends: [{ userId: 'emma' } as Friend] });
  const timetable = () => usePresenceStore.getState().schedules.get('emma');

  fetchFriendTimetables.mockRejectedValueOnce(new Error('offline'));
  await readFriendDetails();
  expect(timetable()).toBeUndefined();

  fetchFriendTimetables.mockResolvedValueOnce(new Map());
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(timetable()).toBeNull());
});
