import { act, fireEvent, screen, within } from '@testing-library/react';

/** Presses a button of the question that `askToConfirm` shows, and returns its title and text. */
export async function answerQuestion(button: string): Promise<string> {
  const isQuestion = (_name: string, dialog: Element) =>
    dialog.querySelector('.sheet-question') !== null;
  const dialog = await screen.findByRole('dialog', { name: isQuestion });
  const lines = [...dialog.querySelectorAll('.sheet-question > *')].map((line) => line.textContent);
  await act(async () => fireEvent.click(within(dialog).getByRole('button', { name: button })));
  return lines.join('\n\n');
}
