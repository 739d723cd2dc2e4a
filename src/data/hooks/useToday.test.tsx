import { act, render, screen } from '@testing-library/react';
import { Activity } from 'react';
import { afterEach, test, vi } from 'vitest';
import { setClock } from '../base/clock.ts';
import { useToday } from './useToday.ts';

afterEach(() => {
  vi.useRealTimers();
  setClock(null);
});

function Day() {
  return <p>{new Date(useToday()).getDate()}</p>;
}

test('the day changes at midnight, after the device has slept, and on a page that was hidden', () => {
  vi.useFakeTimers();
  setClock(new Date('2026-09-14T23:59:50').getTime());
  const day = <Day />;
  const page = (isResting: boolean) => (
    <Activity mode={isResting ? 'hidden' : 'visible'}>{day}</Activity>
  );
  const { rerender } = render(page(false));
  setClock(new Date('2026-09-15T00:00:10').getTime());
  act(() => void vi.advanceTimersByTime(30_000));
  screen.getByText('15');

  setClock(new Date('2026-09-18T07:00').getTime());
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  screen.getByText('18');

  rerender(page(true));
  setClock(new Date('2026-09-21T07:00').getTime());
  rerender(page(false));
  screen.getByText('21');
});
