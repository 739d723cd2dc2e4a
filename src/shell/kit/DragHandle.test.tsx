import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DragHandle } from './DragHandle.tsx';

const ROW_HEIGHT = 50;

test('a row follows the finger that began to drag it and ignores a second finger', () => {
  const onMove = vi.fn();
  render(
    <ul>
      {['Mathe', 'Deutsch', 'Kunst', 'Sport'].map((name) => (
        <li key={name}>
          <DragHandle title={name} onMove={onMove} />
        </li>
      ))}
    </ul>,
  );
  screen.getAllByRole('listitem').forEach((row, index) => {
    row.getBoundingClientRect = () => new DOMRect(0, index * ROW_HEIGHT, 300, ROW_HEIGHT);
  });
  const [first, second] = [{ pointerId: 1, isPrimary: true }, { pointerId: 2 }];

  fireEvent.pointerDown(screen.getByTitle('Mathe'), { ...first, clientY: 25 });
  fireEvent.pointerMove(window, { ...first, clientY: 75 });
  fireEvent.pointerDown(screen.getByTitle('Kunst'), { ...second, clientY: 125 });
  fireEvent.pointerMove(window, { ...second, clientY: 190 });
  fireEvent.pointerUp(window, second);
  expect(onMove).not.toHaveBeenCalled();

  fireEvent.pointerUp(window, first);
  expect(onMove.mock.calls).toEqual([[0, 1]]);
});
