import { act, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { beforeEach, expect, test } from 'vitest';
import { startWithYear } from '#/testing/testStore.ts';
import { FocusTimerHost } from './FocusTimerHost.tsx';
import { FOCUS_SESSION_END_EVENT } from './finishService.ts';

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
    const detail = { minutes: 30, streakExtended: false };
    await act(async () => {
      window.dispatchEvent(new CustomEvent(FOCUS_SESSION_END_EVENT, { detail }));
      // The dialog is lazy-loaded.
      await import('./SavedSessionDialog.tsx');
    });
    expect(screen.queryByText('Session gespeichert') !== null).toBe(isShown);
  },
);
