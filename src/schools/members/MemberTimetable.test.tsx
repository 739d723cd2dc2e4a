import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '#/data/clients/connectionFailure.ts';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import { fetchFriendSchedule } from '#/timetable/sharing/scheduleShareService.ts';
import { MemberTimetable } from './MemberTimetable.tsx';

vi.mock('#/timetable/sharing/scheduleShareService.ts');

test('a timetable that could not be loaded is requested again when the panel opens again', async () => {
  vi.mocked(fetchFriendSchedule)
    .mockRejectedValueOnce(new Error(NO_CONNECTION))
    .mockResolvedValue(null);
  const member = { userId: 'emma', displayName: 'Emma' } as GroupMember;
  const { rerender } = render(<MemberTimetable member={member} open />);
  await screen.findByText(NO_CONNECTION);
  rerender(<MemberTimetable member={member} open={false} />);
  rerender(<MemberTimetable member={member} open />);
  await screen.findByText('Emma teilt aktuell keinen Stundenplan.');
  expect(fetchFriendSchedule).toHaveBeenCalledTimes(2);
});
