import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { SchoolRow } from './SchoolRow.tsx';

test('a typed school is stored even if the section closes before the field is left', async () => {
  await startWithYear();
  const { unmount } = render(<SchoolRow />);
  fireEvent.change(screen.getByLabelText('Schule'), { target: { value: 'Waldschule' } });
  unmount();
  await vi.waitFor(() => expect(useAppStore.getState().settings?.school).toBe('Waldschule'));
});
