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

test('a long press runs once, though the browser sends its menu and a click after it', () => {
  const lesson = pressed();
  vi.advanceTimersByTime(420);
  expect(fireEvent.contextMenu(lesson)).toBe(false);
  fireEvent.pointerUp(lesson);
  fireEvent.click(lesson);
  expect(onLongPress).toHaveBeenCalledOnce();
  expect(onClick).not.toHaveBeenCalled();
});

test('a press that moves is none', () => {
  const lesson = pressed();
  fireEvent.pointerMove(lesson, { clientX: 50, clientY: 61 });
  vi.advanceTimersByTime(1000);
  fireEvent.click(lesson);
  expect(onLongPress).not.toHaveBeenCalled();
  expect(onClick).toHaveBeenCalledOnce();
});

test('a right click counts at once and shows no menu', () => {
  render(<Lesson />);
  const lesson = screen.getByRole('button');
  fireEvent.pointerDown(lesson, { button: 2 });
  expect(fireEvent.contextMenu(lesson, { button: 2 })).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(onLongPress).toHaveBeenCalledOnce();
});

test('a lesson that leaves the page takes its press along', () => {
  const { unmount } = render(<Lesson />);
  fireEvent.pointerDown(screen.getByRole('button'));
  unmount();
  vi.advanceTimersByTime(1000);
  expect(onLongPress).not.toHaveBeenCalled();
});
