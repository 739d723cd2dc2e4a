import { render, renderHook, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { newId } from '#/data/base/newId.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SharedScheduleDayView } from '../profilePage/SharedScheduleDayView.tsx';
import { useFriendDetails } from './useFriendDetails.ts';
import { usePresenceStore } from './usePresenceStore.ts';

const fetchFriendTimetables = vi.fn();
vi.mock('#/timetable/sharing/scheduleShareService.ts', () => ({ fetchFriendTimetables }));

test.each([
  ['the network is back', () => window.dispatchEvent(new Event('online'))],
  ['the pupil returns to the page', () => document.dispatchEvent(new Event('visibilitychange'))],
])('a timetable that cannot be read stays unknown until %s', async (_case, happen) => {
  const friendId = newId();
  useAppStore.setState({ authUser: { id: 'me' }, friends: [{ userId: friendId } as Friend] });
  const timetable = () => usePresenceStore.getState().schedules.get(friendId);

  fetchFriendTimetables.mockReset().mockRejectedValueOnce(new Error('offline'));
  const { unmount } = renderHook(useFriendDetails);
  render(<SharedScheduleDayView timetable={undefined} name="Emma" isMe={false} />);
  await screen.findByText('Der Stundenplan konnte nicht geladen werden.');
  expect(timetable()).toBeUndefined();

  fetchFriendTimetables.mockResolvedValueOnce(new Map());
  happen();
  await vi.waitFor(() => expect(timetable()).toBeNull());
  unmount();
});
