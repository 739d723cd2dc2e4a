import { fireEvent, render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { GoogleCalendarCard } from './CalendarCards.tsx';
import { getActiveCalendarToken } from './calendarSubscription.ts';
import { useCalendarFeeds } from './useCalendarFeeds.ts';

vi.mock('./calendarSubscription.ts', { spy: true });

function Card() {
  return <GoogleCalendarCard feed={useCalendarFeeds()} />;
}

test('the pupil is told when a calendar link could not be copied', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(getActiveCalendarToken).mockRejectedValue(new Error('Bist du online?'));
  useAppStore.setState({ authUser: { id: 'mia' } });
  render(<Card />);
  fireEvent.click(screen.getAllByTitle('Abo-URL kopieren')[0]);
  await screen.findByText('Bist du online?');
});
