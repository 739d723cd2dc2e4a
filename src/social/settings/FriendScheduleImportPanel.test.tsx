import { fireEvent, render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { NO_CONNECTION } from '#/data/clients/connectionFailure.ts';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { fetchFriendSchedule } from '#/timetable/sharing/scheduleShareService.ts';
import { FriendScheduleImportPanel } from './FriendScheduleImportPanel.tsx';

vi.mock('#/timetable/sharing/scheduleShareService.ts');

test('the panel distinguishes a missing connection from a friend who shares no timetable', async () => {
  vi.mocked(fetchFriendSchedule)
    .mockRejectedValueOnce(new Error(NO_CONNECTION))
    .mockResolvedValue(null);
  render(<FriendScheduleImportPanel friend={demoFriends()[0]} />);
  fireEvent.click(screen.getByRole('button'));
  await screen.findByText(NO_CONNECTION);
  fireEvent.click(screen.getByRole('button'));
  await screen.findByText('Emma teilt aktuell keinen Stundenplan.');
});
