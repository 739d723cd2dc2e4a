import { fireEvent, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { SCROLL_SETTLE_FALLBACK_MS, useScrollSettle } from './useScrollSettle.ts';

function Pager({ onSettle }: { onSettle: (offset: number) => void }) {
  const container = useScrollSettle({
    shown: 0,
    home: () => 200,
    onSettle: ({ scrollTop }) => onSettle(scrollTop),
  });
  return <div ref={container} data-testid="pager" />;
}

afterEach(() => vi.useRealTimers());

test('without `scrollend`, a pause ends a scroll by the pupil, but a scroll by the app is ignored', () => {
  Reflect.deleteProperty(window, 'onscrollend');
  vi.useFakeTimers();
  const onSettle = vi.fn();
  const pager = render(<Pager onSettle={onSettle} />).getByTestId('pager');
  expect(pager.scrollTop).toBe(200);
  fireEvent.scroll(pager);
  vi.advanceTimersByTime(1000);

  fireEvent.scroll(pager, { target: { scrollTop: 250 } });
  vi.advanceTimersByTime(SCROLL_SETTLE_FALLBACK_MS - 1);
  fireEvent.scroll(pager, { target: { scrollTop: 300 } });
  vi.advanceTimersByTime(1000);
  expect(onSettle.mock.calls).toEqual([[300]]);
});
