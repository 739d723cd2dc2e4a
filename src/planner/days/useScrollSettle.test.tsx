import { fireEvent, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SCROLL_SETTLE_FALLBACK_MS, useScrollSettle } from './useScrollSettle.ts';

const onSettle = vi.fn();

function Pager() {
  const container = useScrollSettle({
    shown: 0,
    home: () => 200,
    onSettle: ({ scrollTop }) => onSettle(scrollTop),
  });
  return <div ref={container} data-testid="pager" />;
}

beforeEach(() => {
  Reflect.deleteProperty(window, 'onscrollend');
  vi.useFakeTimers();
  onSettle.mockReset();
});
afterEach(() => vi.useRealTimers());

test('without `scrollend`, a scroll by the app is ignored', () => {
  const pager = render(<Pager />).getByTestId('pager');
  expect(pager.scrollTop).toBe(200);
  fireEvent.scroll(pager);
  vi.advanceTimersByTime(1000);
  expect(onSettle).not.toHaveBeenCalled();
});

test('without `scrollend`, a scroll by the pupil ends with a pause', () => {
  const pager = render(<Pager />).getByTestId('pager');
  vi.advanceTimersToNextFrame();
  fireEvent.scroll(pager, { target: { scrollTop: 250 } });
  vi.advanceTimersByTime(SCROLL_SETTLE_FALLBACK_MS - 1);
  fireEvent.scroll(pager, { target: { scrollTop: 300 } });
  vi.advanceTimersByTime(1000);
  expect(onSettle.mock.calls).toEqual([[300]]);
});
