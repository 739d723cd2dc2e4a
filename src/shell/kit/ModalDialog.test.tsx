import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { runBackHandlers } from '../layers/backHandler.ts';
import { isDialogOpen } from '../layers/openDialogs.ts';
import { ModalDialog, type ModalDialogProps } from './ModalDialog.tsx';

/** Two dialogs, one over the other, whose owners render anew with every step. */
function StackedDialogs({ initial = 2 }: { initial?: number }) {
  const [count, setCount] = useState(initial);
  return (
    <>
      <ModalDialog open={count > 0} onClose={() => setCount((now) => now - 1)} title="Unten">
        <button type="button" onClick={() => setCount(2)}>
          Mehr
        </button>
      </ModalDialog>
      <ModalDialog open={count > 1} onClose={() => setCount((now) => now - 1)} title="Oben">
        <input aria-label="Titel" />
      </ModalDialog>
    </>
  );
}

const titles = () => screen.queryAllByRole('heading').map((heading) => heading.textContent);

test('back closes the newest dialog first, also after the lower one rendered anew', () => {
  render(<StackedDialogs initial={1} />);
  fireEvent.click(screen.getByText('Mehr'));
  expect(titles()).toEqual(['Unten', 'Oben']);

  act(() => void runBackHandlers());
  expect(titles()).toEqual(['Unten']);
  expect(isDialogOpen()).toBe(true);

  act(() => void runBackHandlers());
  expect(titles()).toEqual([]);
  expect(isDialogOpen()).toBe(false);
  expect(runBackHandlers()).toBe(false);
});

test('Escape closes every open dialog, unless a layer inside or the keyboard takes it', () => {
  render(<StackedDialogs />);
  const input = screen.getByLabelText('Titel');
  input.addEventListener('keydown', (event) => event.stopPropagation(), { once: true });

  fireEvent.keyDown(input, { key: 'Escape' });
  fireEvent.keyDown(input, { key: 'Escape', isComposing: true });
  expect(titles()).toEqual(['Unten', 'Oben']);

  fireEvent.keyDown(input, { key: 'Escape' });
  expect(titles()).toEqual([]);
});

test('a dialog that leaves with its page takes marker and back handler along', () => {
  const onClose = vi.fn();
  const { unmount } = render(
    <ModalDialog open onClose={onClose}>
      Text
    </ModalDialog>,
  );
  expect(isDialogOpen()).toBe(true);
  unmount();
  expect(isDialogOpen()).toBe(false);
  expect(runBackHandlers()).toBe(false);
  expect(onClose).not.toHaveBeenCalled();
});

test('only the overlay and the buttons of the header close, and the owner decides', () => {
  const onClose = vi.fn();
  render(
    <ModalDialog open onClose={onClose} title="Notiz">
      <p>Text</p>
    </ModalDialog>,
  );
  fireEvent.click(screen.getByText('Text'));
  expect(onClose).not.toHaveBeenCalled();

  fireEvent.click(screen.getByRole('button', { name: 'Schließen' }));
  fireEvent.click(document.querySelector('.scrim') as Element);
  expect(onClose).toHaveBeenCalledTimes(2);
  expect(titles()).toEqual(['Notiz']);
});

test('without anything for the header there is no close button', () => {
  render(
    <ModalDialog open onClose={() => {}}>
      Text
    </ModalDialog>,
  );
  expect(screen.queryByRole('button', { name: 'Schließen' })).toBeNull();
});

test.each<[rule: string, field: string, key: object, Partial<ModalDialogProps>, saves: number]>([
  ['in a text field it saves', 'Titel', {}, {}, 1],
  ['in a text area it begins a line', 'Text', {}, {}, 0],
  ['in a form it submits that', 'Neue Kategorie', {}, {}, 0],
  ['in a dialog above it belongs to that', 'Bestätigung', {}, {}, 0],
  ['it accepts a proposed word', 'Titel', { isComposing: true }, {}, 0],
  ['it accepts a proposed word in Safari', 'Titel', { keyCode: 229 }, {}, 0],
  ['a held key does nothing', 'Titel', { repeat: true }, {}, 0],
  ['a locked button holds', 'Titel', {}, { saveDisabled: true }, 0],
  ['it does not save twice', 'Titel', {}, { saveBusy: true }, 0],
])('Enter: %s', (_rule, field, key, props, saves) => {
  const onSave = vi.fn();
  render(
    <ModalDialog open onClose={() => {}} onSave={onSave} {...props}>
      <input aria-label="Titel" />
      <textarea aria-label="Text" />
      <form>
        <input aria-label="Neue Kategorie" />
      </form>
      <ModalDialog open onClose={() => {}}>
        <input aria-label="Bestätigung" />
      </ModalDialog>
    </ModalDialog>,
  );
  fireEvent.keyDown(screen.getByLabelText(field), { key: 'Enter', ...key });
  expect(onSave).toHaveBeenCalledTimes(saves);
});
