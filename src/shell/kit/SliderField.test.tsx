import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { SliderField } from './SliderField.tsx';

const onCommit = vi.fn();
let time = 0;

beforeEach(() => {
  onCommit.mockReset();
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(300);
});

function Focus({ initial }: { initial: number }) {
  const [value, setValue] = useState(initial);
  return (
    <SliderField
      label="Fokusphase"
      value={value}
      min={5}
      max={90}
      step={5}
      onChange={setValue}
      onCommit={onCommit}
    />
  );
}

/** A finger at `x` px from the left end of the bar, `afterMs` after the previous event. */
function pointer(type: 'Down' | 'Move' | 'Up' | 'Cancel', x: number, afterMs = 20) {
  time += afterMs;
  const event = new PointerEvent(`pointer${type.toLowerCase()}`, {
    bubbles: true,
    isPrimary: true,
    clientX: x,
  });
  Object.defineProperty(event, 'timeStamp', { value: time });
  fireEvent(screen.getByRole('slider'), event);
}

const value = () => Number(screen.getByRole('slider').getAttribute('aria-valuenow'));

test('a drag changes the value by its distance, and a drag past the end can turn back at once', () => {
  render(<Focus initial={25} />);
  pointer('Down', 200);
  pointer('Move', 220);
  expect(value()).toBe(30);
  pointer('Move', 600);
  expect(value()).toBe(90);
  pointer('Move', 580);
  expect(value()).toBe(85);
  expect(onCommit).not.toHaveBeenCalled();
  pointer('Up', 580);
  expect(onCommit).toHaveBeenCalledExactlyOnceWith(85);
});

test.each([
  ['left', 20, 20],
  ['in the middle', 150, 25],
  ['right', 280, 30],
])('a tap %s, at %i px, moves 25 by at most one step, to %i', (_place, x, expected) => {
  render(<Focus initial={25} />);
  pointer('Down', x);
  pointer('Up', x, 200);
  expect(value()).toBe(expected);
  expect(onCommit).toHaveBeenCalledExactlyOnceWith(expected);
});

test('scrolling the page over the bar changes nothing, nor does a long press', () => {
  render(<Focus initial={25} />);
  pointer('Down', 20);
  pointer('Cancel', 20);
  expect(onCommit).not.toHaveBeenCalled();
  pointer('Down', 20);
  pointer('Up', 20, 400);
  expect(value()).toBe(25);
});

test.each([
  ['ArrowUp', 30],
  ['ArrowLeft', 20],
  ['Home', 5],
  ['End', 90],
])('the key %s sets the value to %i', (key, expected) => {
  render(<Focus initial={25} />);
  fireEvent.keyDown(screen.getByRole('slider'), { key });
  expect(value()).toBe(expected);
  expect(onCommit).toHaveBeenCalledExactlyOnceWith(expected);
});

test('a key that does not change the value does not commit it', () => {
  render(<Focus initial={90} />);
  fireEvent.keyDown(screen.getByRole('slider'), { key: 'ArrowRight' });
  expect(onCommit).not.toHaveBeenCalled();
});
