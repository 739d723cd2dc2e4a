import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { now } from '#/data/base/clock.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { ShareScheduleTab } from './ShareScheduleTab.tsx';
import { getOwnActiveShare, type ScheduleShare } from './scheduleShareService.ts';

vi.mock('./scheduleShareService.ts');

test('if the pupil’s code cannot be loaded, no new one is offered, and the pupil can try again', async () => {
  vi.mocked(getOwnActiveShare)
    .mockRejectedValueOnce(new Error('Keine Verbindung.'))
    .mockResolvedValue(null);
  useAppStore.setState({ authUser: { id: 'me' } });
  render(<ShareScheduleTab />);
  await screen.findByText('Keine Verbindung.');
  expect(screen.queryByText('Code generieren')).toBeNull();

  fireEvent.click(screen.getByText('Nochmal versuchen'));
  await screen.findByText('Code generieren');
});

test('closing the system’s share sheet copies nothing, and an expired code is marked as such', async () => {
  const writeText = vi.fn();
  const share = vi.fn(() => Promise.reject(new DOMException('', 'AbortError')));
  vi.stubGlobal('navigator', { share, clipboard: { writeText } });
  const own = { code: 'AB2C', expiresAt: now() - 1 } as ScheduleShare;
  vi.mocked(getOwnActiveShare).mockResolvedValue(own);
  useAppStore.setState({ authUser: { id: 'me' } });
  render(<ShareScheduleTab />);
  const button = await screen.findByText('Teilen');
  await act(async () => fireEvent.click(button));
  expect(share).toHaveBeenCalled();
  expect(writeText).not.toHaveBeenCalled();
  screen.getByText('Abgelaufen');
});

test('the pupil reads which text keeps the timetable from friends, but only while it is shared', async () => {
  const settings = (shareScheduleWithFriends: boolean) =>
    ({ ...useAppStore.getState().settings, shareScheduleWithFriends }) as AppSettings;
  useAppStore.setState({
    subjects: [buildSubject({ name: 'Sport' }), buildSubject({ name: 'Fuck Mathe' })],
    settings: settings(true),
  });
  render(<ShareScheduleTab />);
  await screen.findByText(/^„Fuck Mathe“ in deinem Stundenplan/);

  act(() => useAppStore.setState({ settings: settings(false) }));
  expect(screen.queryByText(/in deinem Stundenplan enthält/)).toBeNull();
});
