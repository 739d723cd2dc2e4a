import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { markDialogOpen } from '../layers/openDialogs.ts';
import { useSwipeBack } from './useSwipeBack.ts';

const onBack = vi.fn();

function Page() {
  useSwipeBack(true, onBack);
  return (
    <div>
      Text
      <div data-swipe-row="">Chips</div>
      <button type="button">Knopf</button>
    </div>
  );
}

type Point = [x: number, y: number];

/** Returns whether the page went back, and whether it scrolled. */
function swipe(target: string, from: Point, ...moves: Point[]) {
  onBack.mockReset();
  const element = screen.getByText(target);
  const touch = ([clientX, clientY]: Point) => [{ clientX, clientY }];
  fireEvent.touchStart(element, { touches: touch(from) });
  const scrolled = moves.map((to) => fireEvent.touchMove(element, { touches: touch(to) }));
  fireEvent.touchEnd(element, { changedTouches: touch(moves[moves.length - 1]) });
  return { wentBack: onBack.mock.calls.length > 0, scrolled: scrolled.every(Boolean) };
}

test.each<[rule: string, target: string, from: Point, moves: Point[], wentBack: boolean]>([
  [
    'that is long enough goes back',
    'Text',
    [10, 100],
    [
      [50, 105],
      [90, 110],
    ],
    true,
  ],
  [
    'that is too short does nothing',
    'Text',
    [10, 100],
    [
      [50, 100],
      [80, 100],
    ],
    false,
  ],
  ['from further inside the page does nothing', 'Text', [30, 100], [[130, 100]], false],
  [
    'that moves down before it moves right does nothing',
    'Text',
    [10, 100],
    [
      [12, 120],
      [120, 120],
    ],
    false,
  ],
  ['on a button does nothing', 'Knopf', [10, 100], [[120, 100]], false],
  ['in a row that scrolls sideways does nothing', 'Chips', [10, 100], [[120, 100]], false],
])('a swipe %s', (_rule, target, from, moves, wentBack) => {
  render(<Page />);
  expect(swipe(target, from, ...moves).wentBack).toBe(wentBack);
});

test('a swipe to the right keeps the page from scrolling, a swipe down scrolls it', () => {
  render(<Page />);
  expect(swipe('Text', [10, 100], [60, 100]).scrolled).toBe(false);
  expect(swipe('Text', [10, 100], [10, 160]).scrolled).toBe(true);
});

test('while a dialog is open, a swipe does not go back', () => {
  render(<Page />);
  const close = markDialogOpen();
  expect(swipe('Text', [10, 100], [120, 100]).wentBack).toBe(false);
  close();
  expect(swipe('Text', [10, 100], [120, 100]).wentBack).toBe(true);
});
