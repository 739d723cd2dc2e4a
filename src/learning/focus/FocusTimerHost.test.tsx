import { act, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { beforeEach, expect, test } from 'vitest';
import { startWithYear } from '#/testing/testStore.ts';
import { FocusTimerHost } from './FocusTimerHost.tsx';
import { FOCUS_SESSION_END_EVENT } from './finishService.ts';
import { saveOpenFocusSession } from './openSessionService.ts';

const DETAIL = { minutes: 30, streakExtended: false };
const endCountdown = () =>
  window.dispatchEvent(new CustomEvent(FOCUS_SESSION_END_EVENT, { detail: DETAIL }));

beforeEach(() => startWithYear());

test.each([
  ['/', true],
  ['/noten', true],
  // It has a dialog of its own.
  ['/lernen/fokus', false],
])(
  'when a countdown ends on the page %s, the pupil reads there that it was saved: %s',
  async (path, isShown) => {
    render(
      <MemoryRouter initialEntries={[path]}>
        <FocusTimerHost />
      </MemoryRouter>,
    );
    await act(async () => {
      endCountdown();
      // The dialog is lazy-loaded.
      await import('./SavedSessionDialog.tsx');
    });
    expect(screen.queryByText('Session gespeichert') !== null).toBe(isShown);
  },
);

test.each([
  ['a countdown ends', endCountdown],
  [
    'a forgotten stopwatch stops',
    () => saveOpenFocusSession({ startedAt: 1, stoppedAt: 2, suggestedMs: 3, mode: 'stopwatch' }),
  ],
])('when %s while the pupil types, the dialog leaves the focus in the field', async (_end, end) => {
  render(
    <MemoryRouter>
      <input aria-label="Chat" />
      <FocusTimerHost />
    </MemoryRouter>,
  );
  const field = screen.getByLabelText('Chat');
  field.focus();
  act(() => void end());
  await screen.findByRole('dialog');
  await new Promise(requestAnimationFrame);
  expect(document.activeElement).toBe(field);
});
