import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { FocusTimerPage } from './FocusTimerPage.tsx';
import { forgetFocusTimer } from './focus/focusTimer.ts';

afterEach(() => act(forgetFocusTimer));

test('the second tap of a double tap is ignored after opening, starting and pausing', async () => {
  const { container } = render(<FocusTimerPage />, { wrapper: MemoryRouter });
  const page = container.firstElementChild;
  for (const name of ['Start', 'Pause', 'Fortsetzen']) {
    expect(page?.className).toContain('pointer-events-none');
    await waitFor(() => expect(page?.className).not.toContain('pointer-events-none'));
    fireEvent.click(screen.getByRole('button', { name }));
  }
});
