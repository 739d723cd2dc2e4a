/*
 * Checks how dialogs close, save and stack, by rendering them and sending keys, clicks and Back.
 * Most tests pass a mock as `onClose` or `onSave` and count its calls, because a dialog only asks
 * and its owner decides. The stacked tests use `StackedDialogs`, whose state really closes the
 * dialogs, and read the open ones through `titles`. Questions from `askToDelete` are dialogs as
 * well and are answered by button or key.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { answerQuestion } from '#/testing/questions.ts';
import { runBackHandlers } from '../layers/backHandler.ts';
import { isDialogOpen } from '../layers/openDialogs.ts';
import { askToDelete } from './askToConfirm.tsx';
import { ModalDialog, type ModalDialogProps } from './ModalDialog.tsx';

/** Two dialogs, one over the other. Both render again when one of them opens or closes. */
function StackedDialogs({ initial = 2 }: { initial?: number }) {
  // The number of open dialogs: 1 opens the lower one, 2 opens both. Closing subtracts one from
  // the latest count, so two closings in a row can't work from the same old number.
  const [count, setCount] = useState(initial);
  return (
    <>
      <ModalDialog
        dialogLabel="Notiz"
        open={count > 0}
        onClose={() => setCount((now) => now - 1)}
        title="Unten"
      >
        <button type="button" onClick={() => setCount(2)}>
          Mehr
        </button>
      </ModalDialog>
      <ModalDialog
        dialogLabel="Notiz"
        open={count > 1}
        onClose={() => setCount((now) => now - 1)}
        title="Oben"
      >
        <input aria-label="Titel" />
      </ModalDialog>
    </>
  );
}

/**
 * Follows the order of the document, so the lower dialog comes first in the expected arrays.
 */
const titles = () => screen.queryAllByRole('heading').map((heading) => heading.textContent);

test('back closes the newest dialog first, also after the lower one rendered again', () => {
  render(<StackedDialogs initial={1} />);
  fireEvent.click(screen.getByText('Mehr'));
  expect(titles()).toEqual(['Unten', 'Oben']);

  // `void` drops the boolean that `runBackHandlers` returns, so the callback gives `act` nothing
  // back.
  act(() => void runBackHandlers());
  expect(titles()).toEqual(['Unten']);
  expect(isDialogOpen()).toBe(true);

  act(() => void runBackHandlers());
  expect(titles()).toEqual([]);
  expect(isDialogOpen()).toBe(false);
  // With both dialogs closed no handler is left, and false tells the caller that Back was not used
  // up.
  expect(runBackHandlers()).toBe(false);
});

test('Escape closes only the topmost dialog, and none if a field handles the key itself or a word is still being composed', () => {
  render(<StackedDialogs />);
  const input = screen.getByLabelText('Titel');
  // Stands for a field that uses Escape itself. `once` limits it to the first key press, so the
  // second is ignored only because of `isComposing`, and the third closes the upper dialog.
  input.addEventListener('keydown', (event) => event.stopPropagation(), { once: true });

  fireEvent.keyDown(input, { key: 'Escape' });
  fireEvent.keyDown(input, { key: 'Escape', isComposing: true });
  expect(titles()).toEqual(['Unten', 'Oben']);

  fireEvent.keyDown(input, { key: 'Escape' });
  expect(titles()).toEqual(['Unten']);
});

test('a dialog that is removed with its page no longer counts as open or handles Back', () => {
  const onClose = vi.fn();
  const { unmount } = render(
    <ModalDialog dialogLabel="Notiz" open onClose={onClose}>
      Text
    </ModalDialog>,
  );
  // Proves that the dialog was registered at all. Without this, the checks after `unmount` would
  // pass even if it had never counted as open.
  expect(isDialogOpen()).toBe(true);
  unmount();
  expect(isDialogOpen()).toBe(false);
  expect(runBackHandlers()).toBe(false);
  expect(onClose).not.toHaveBeenCalled();
});

test('only clicks on the overlay and the close button ask the owner to close the dialog', () => {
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
  // The mock leaves `open` as it is, so the dialog must still be there after two requests to
  // close.
  expect(titles()).toEqual(['Notiz']);
});

test('the second click of a double click that opened a dialog does not close it', () => {
  const onClose = vi.fn();
  render(
    <ModalDialog dialogLabel="Notiz" open onClose={onClose}>
      Text
    </ModalDialog>,
  );
  // `detail` is the click count that browsers report: 2 marks the second click of a double click.
  fireEvent.click(document.querySelector('.scrim') as Element, { detail: 2 });
  expect(onClose).not.toHaveBeenCalled();
});

test('the second click of a double click that opened a question does not answer it', async () => {
  const answer = vi.fn();
  void askToDelete('Notiz löschen?').then(answer);
  const button = await screen.findByRole('button', { name: 'Löschen' });
  // The async `act` lets pending promises settle, so an answer given by mistake would have reached
  // the mock before the next line looks.
  await act(async () => fireEvent.click(button, { detail: 2 }));
  expect(answer).not.toHaveBeenCalled();
  await act(async () => fireEvent.click(button, { detail: 1 }));
  expect(answer).toHaveBeenCalledWith(true);
});

test('a dialog without a visible title has no close button', () => {
  render(
    <ModalDialog dialogLabel="Notiz" open onClose={() => {}}>
      Text
    </ModalDialog>,
  );
  expect(screen.queryByRole('button', { name: 'Schließen' })).toBeNull();
});

// Each row names a field, extra properties for the Enter event, extra props for the dialog and the
// number of saves expected. Only the first row expects one; the others each change a single
// condition. Key code 229 is what browsers report while an input method handles the key.
test.each<[rule: string, field: string, key: object, Partial<ModalDialogProps>, saves: number]>([
  ['in a text field saves', 'Titel', {}, {}, 1],
  ['in a text area begins a line', 'Text', {}, {}, 0],
  ['in a form inside the dialog submits only that form', 'Neue Kategorie', {}, {}, 0],
  ['in a second dialog does not save the first', 'Bestätigung', {}, {}, 0],
  ['that accepts a proposed word does not save', 'Titel', { isComposing: true }, {}, 0],
  ['that accepts a proposed word in Safari does not save', 'Titel', { keyCode: 229 }, {}, 0],
  ['does nothing while the key is held', 'Titel', { repeat: true }, {}, 0],
  ['does nothing while the save button is disabled', 'Titel', {}, { saveDisabled: true }, 0],
  ['does not save twice', 'Titel', {}, { saveBusy: true }, 0],
])('Enter %s', (_rule, field, key, props, saves) => {
  const onSave = vi.fn();
  // The form and the second dialog are in the tree for every row, so the first row also shows that
  // they don't get in the way of a normal save.
  render(
    <ModalDialog dialogLabel="Notiz" open onClose={() => {}} onSave={onSave} {...props}>
      <input aria-label="Titel" />
      <textarea aria-label="Text" />
      <form>
        <input aria-label="Neue Kategorie" />
      </form>
      <ModalDialog dialogLabel="Notiz" open onClose={() => {}}>
        <input aria-label="Bestätigung" />
      </ModalDialog>
    </ModalDialog>,
  );
  fireEvent.keyDown(screen.getByLabelText(field), { key: 'Enter', ...key });
  expect(onSave).toHaveBeenCalledTimes(saves);
});

// Each row types into one field and then clicks beside the lower dialog. The last number tells
// whether that click may close it. An explicit `hasChanges` decides in both directions: false
// closes despite typed text, and true keeps the dialog open though only the search field was used.
test.each<[rule: string, field: string, Partial<ModalDialogProps>, closes: number]>([
  ['typed text keeps the dialog open', 'Titel', {}, 0],
  ['text in a search field does not keep it open', 'Suche', {}, 1],
  [
    'a detail sheet (`headerBand`) closes, as it stores typed text by itself',
    'Titel',
    { headerBand: 'Test' },
    1,
  ],
  ['a form that reports no changes closes', 'Titel', { hasChanges: false }, 1],
  ['a form that reports changes stays open', 'Suche', { hasChanges: true }, 0],
  ['text typed in a dialog above does not keep it open', 'Titel darüber', {}, 1],
])('a tap beside a dialog: %s', (_rule, field, props, closes) => {
  const onClose = vi.fn();
  render(
    <ModalDialog open onClose={onClose} dialogLabel="Notiz" {...props}>
      <input aria-label="Titel" />
      <input aria-label="Suche" type="search" />
      <ModalDialog open={field === 'Titel darüber'} onClose={() => {}} dialogLabel="Darüber">
        <input aria-label="Titel darüber" />
      </ModalDialog>
    </ModalDialog>,
  );
  fireEvent.change(screen.getByLabelText(field), { target: { value: 'Seite 88' } });
  const dialog = screen.getByRole('dialog', { name: 'Notiz' });
  // In the last row two dialogs are open, so the overlay is found from its own dialog. This relies
  // on the overlay being the element directly before it.
  fireEvent.click(dialog.previousElementSibling as Element);
  expect(onClose).toHaveBeenCalledTimes(closes);
});

test('Escape and Back ask before they discard typed text', async () => {
  const onClose = vi.fn();
  render(
    <ModalDialog open onClose={onClose} dialogLabel="Notiz">
      <input aria-label="Titel" />
    </ModalDialog>,
  );
  fireEvent.change(screen.getByLabelText('Titel'), { target: { value: 'Seite 88' } });
  fireEvent.keyDown(document, { key: 'Escape' });
  // The first question is declined and the second accepted, so exactly one call of `onClose` shows
  // that only "Verwerfen" lets the dialog go.
  await answerQuestion('Weiter bearbeiten');
  expect(onClose).not.toHaveBeenCalled();
  act(() => void runBackHandlers());
  await answerQuestion('Verwerfen');
  expect(onClose).toHaveBeenCalledOnce();
});

test('Escape answers a question over a dialog with "no" and leaves the dialog open', async () => {
  render(<StackedDialogs initial={1} />);
  const refused = askToDelete('Notiz löschen?');
  await screen.findByRole('dialog', { name: 'Notiz löschen?' });
  // Leaves the new question one animation frame before the key arrives.
  await new Promise(requestAnimationFrame);
  fireEvent.keyDown(document, { key: 'Escape' });
  expect(await refused).toBe(false);
  expect(titles()).toEqual(['Unten']);

  // Asks again to show that the refused question left nothing behind that blocks or answers the
  // next one.
  const accepted = askToDelete('Notiz löschen?');
  await answerQuestion('Löschen');
  expect(await accepted).toBe(true);
});
