import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildGrade, buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { UndoHistorySection } from './UndoHistorySection.tsx';

test('taking back a new subject asks first when grades would go with it', async () => {
  await startWithYear();
  const { addSubject } = useAppStore.getState();
  await addSubject(buildSubject({ name: 'Kunst' }));
  const { id: subjectId } = await addSubject(buildSubject({ name: 'Latein' }));
  await db.grades.bulkAdd([buildGrade({ subjectId }), buildGrade({ subjectId })]);
  await db.tasks.add(buildTask({ subjectId }));
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  const undo = (name: string) => fireEvent.click(screen.getByLabelText(new RegExp(name)));
  render(<UndoHistorySection />);

  undo('Latein');
  await waitFor(() => expect(confirm).toHaveBeenCalled());
  undo('Kunst');
  await waitFor(() => expect(useAppStore.getState().subjects).toMatchObject([{ name: 'Latein' }]));
  expect(confirm.mock.calls).toEqual([[expect.stringContaining('2 Noten und 1 Aufgabe.')]]);

  confirm.mockReturnValue(true);
  undo('Latein');
  await screen.findByText('Noch keine Änderungen');
  expect(await db.grades.count()).toBe(0);
});
