import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildLesson } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { RotationWeeks } from './RotationWeeks.tsx';

test('the lessons of a week are counted in both years of the upper school, since deleting the week deletes them all', async () => {
  await startWithYear({ oberstufe: true });
  const lesson = { schoolYearId: 'year', weeks: ['b'] };
  await db.lessons.bulkAdd([
    buildLesson({ ...lesson, upperPeriod: 'upper-12' }),
    buildLesson({ ...lesson, upperPeriod: 'upper-13' }),
  ]);
  await restart();
  expect(useAppStore.getState().lessons).toHaveLength(1);

  render(<RotationWeeks weeks={[{ id: 'b', name: 'B' }]} shownWeekId="b" onRename={() => {}} />);
  await screen.findByText('2 Stunden');
  fireEvent.click(screen.getByRole('button', { name: 'Woche B löschen' }));
  screen.getByText('2 Stunden');
});
