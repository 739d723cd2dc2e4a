import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { FocusControls } from './FocusControls.tsx';
import { forgetFocusTimer } from './focusTimer.ts';
import { useFocusTimer } from './useFocusTimer.ts';

const Controls = () => <FocusControls state={useFocusTimer()} />;

afterEach(() => act(forgetFocusTimer));

test('the second tap of a double tap on "Start" or "Pause" cannot end the run', async () => {
  render(<Controls />);
  for (const name of ['Start', 'Pause']) {
    fireEvent.click(screen.getByRole('button', { name }));
    const finish = screen.getByRole('button', { name: 'Beenden & speichern' });
    expect(finish.className).toContain('pointer-events-none');
    await waitFor(() => expect(finish.className).not.toContain('pointer-events-none'));
  }
});
