import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ModalDialog } from '../kit/ModalDialog.tsx';

function DetailThenEditor() {
  const [shown, setShown] = useState<'detail' | 'editor' | null>(null);
  const close = () => setShown(null);
  return (
    <>
      <button type="button" onClick={() => setShown('detail')}>
        Öffnen
      </button>
      <ModalDialog open={shown === 'detail'} onClose={close} dialogLabel="Note">
        <input aria-label="Erstes" />
        <button type="button" onClick={() => setShown('editor')}>
          Bearbeiten
        </button>
        <input aria-label="Gesperrt" disabled />
        <input aria-label="Übersprungen" tabIndex={-1} />
      </ModalDialog>
      <ModalDialog open={shown === 'editor'} onClose={close} title="Ändern">
        {/* biome-ignore lint/a11y/noAutofocus: the editor is opened to type */}
        <input aria-label="Titel" autoFocus />
      </ModalDialog>
    </>
  );
}

beforeEach(async () => {
  // The test document has no layout, so the focus trap would take every element for hidden.
  vi.spyOn(Element.prototype, 'getClientRects').mockImplementation(function (this: Element) {
    return { length: Number(this.isConnected) } as DOMRectList;
  });
  render(<DetailThenEditor />);
  screen.getByText('Öffnen').focus();
  fireEvent.click(screen.getByText('Öffnen'));
  await new Promise(requestAnimationFrame);
});

test('Tab stays inside a dialog, and closing it returns the focus to the button that opened it', () => {
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
  fireEvent.keyDown(document, { key: 'Tab', shiftKey: true });
  expect(document.activeElement).toBe(screen.getByText('Bearbeiten'));
  fireEvent.keyDown(document, { key: 'Tab' });
  expect(document.activeElement).toBe(screen.getByLabelText('Erstes'));
  fireEvent.keyDown(document, { key: 'Escape' });
  expect(document.activeElement).toBe(screen.getByText('Öffnen'));
});

test('after a dialog that replaced another, the focus returns to what opened the first', async () => {
  screen.getByText('Bearbeiten').focus();
  fireEvent.click(screen.getByText('Bearbeiten'));
  await new Promise(requestAnimationFrame);
  expect(document.activeElement).toBe(screen.getByLabelText('Titel'));
  fireEvent.keyDown(document, { key: 'Escape' });
  expect(document.activeElement).toBe(screen.getByText('Öffnen'));
});
