import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useDraft } from './useDraft.ts';

const save = vi.fn();

function Field() {
  return <input {...useDraft('Lena', save)} />;
}

test('typed text is saved at once when the pupil leaves the app', () => {
  render(<Field />);
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Lena K.' } });
  expect(save).not.toHaveBeenCalled();
  fireEvent(document, new Event('visibilitychange'));
  expect(save).toHaveBeenCalledExactlyOnceWith('Lena K.');
});
