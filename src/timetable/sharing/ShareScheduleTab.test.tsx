import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { ShareScheduleTab } from './ShareScheduleTab.tsx';
import { getOwnActiveShare } from './scheduleShareService.ts';

vi.mock('./scheduleShareService.ts');

test('a code that cannot be looked up is not said to be missing, and is looked up again', async () => {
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
