import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useLongPress } from './useLongPress.ts';

const onLongPress = vi.fn();
const onClick = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
});
afterEach(() => vi.useRealTimers());

function Lesson() {
  return (
    <button type="button" {...useLongPress(onLongPress, onClick)}>
      Deutsch
    </button>
  );
}

function pressed() {
  render(<Lesson />);
  const lesson = screen.getByRole('button');
  fireEvent.pointerDown(lesson, { clientX: 50, clientY: 50 });
  return lesson;
}

test('a long press is handled once, although a context menu event and a click follow', () => {
  const lesson = pressed();
  vi.advanceTimersByTime(420);
  expect(fireEvent.contextMenu(lesson)).toBe(false);
  fireEvent.pointerUp(lesson);
  fireEvent.click(lesson);
  expect(onLongPress).toHaveBeenCalledOnce();
  expect(onClick).not.toHaveBeenCalled();
});

test('a press whose finger moves is not a long press', () => {
  const lesson = pressed();
  fireEvent.pointerMove(lesson, { clientX: 50, clientY: 61 });
  vi.advanceTimersByTime(1000);
  fireEvent.click(lesson);
  expect(onLongPress).not.toHaveBeenCalled();
  expect(onClick).toHaveBeenCalledOnce();
});

test('a right click acts as a long press at once and opens no browser menu', () => {
  render(<Lesson />);
  const lesson = screen.getByRole('button');
  fireEvent.pointerDown(lesson, { button: 2 });
  expect(fireEvent.contextMenu(lesson, { button: 2 })).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(onLongPress).toHaveBeenCalledOnce();
});

test('a long press is cancelled when its element is removed', () => {
  const { unmount } = render(<Lesson />);
  fireEvent.pointerDown(screen.getByRole('button'));
  unmount();
  vi.advanceTimersByTime(1000);
  expect(onLongPress).not.toHaveBeenCalled();
});
