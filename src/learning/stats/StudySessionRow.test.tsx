import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { buildFocusSession } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { StudySessionRow } from './StudySessionRow.tsx';

test('"−5 min" shortens a session to the next lower multiple of 5 minutes', async () => {
  await startWithYear();
  const session = await useAppStore.getState().addFocusSession(buildFocusSession(0, 23));
  render(<StudySessionRow session={session} />);
  for (const name of [/^Allgemein, .* bearbeiten$/, '−5 min', 'Speichern']) {
    fireEvent.click(screen.getByRole('button', { name }));
  }
  await waitFor(() =>
    expect(useAppStore.getState().focusSessions).toMatchObject([{ focusedMs: 20 * 60_000 }]),
  );
});
