import { fireEvent } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { dragWithMouse } from './dragWithMouse.ts';

afterEach(() => vi.useRealTimers());

test('snapping is on again once a dragged strip has stopped, even without `scrollend`', () => {
  vi.useFakeTimers();
  const strip = document.body.appendChild(document.createElement('div'));
  strip.scrollTo = vi.fn();
  strip.hasPointerCapture = () => false;
  const mouse = { pointerType: 'mouse', button: 0, pointerId: 1 };
  strip.addEventListener('pointerdown', (event) => dragWithMouse(event, strip, 50));

  fireEvent.pointerDown(strip, { ...mouse, clientX: 200 });
  fireEvent.pointerMove(strip, { ...mouse, clientX: 80 });
  expect(strip.scrollLeft).toBe(120);
  fireEvent.pointerUp(strip, mouse);
  expect(strip.scrollTo).toHaveBeenCalledWith({ left: 100, behavior: 'smooth' });

  for (const _frame of Array(20)) {
    vi.advanceTimersByTime(16);
    fireEvent.scroll(strip);
    expect(strip.style.scrollSnapType).toBe('none');
  }
  vi.advanceTimersByTime(1000);
  expect(strip.style.scrollSnapType).toBe('');
});
