import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { buildLesson } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { DayDetailSheet } from './DayDetailSheet.tsx';

test('the sheet lists a cancelled lesson, but does not count it', async () => {
  await startWithYear();
  const monday = new Date(2026, 9, 5).getTime();
  const lessons = [buildLesson(), buildLesson({ start: '09:00', end: '09:45' })];
  await db.lessons.bulkAdd(lessons.map((lesson) => ({ ...lesson, schoolYearId: 'year' })));
  await db.lessonChanges.add({
    id: 'change',
    schoolYearId: 'year',
    lessonId: lessons[0].id,
    date: monday,
    kind: 'entfall',
  });
  await restart();
  const nothing = () => {};
  render(
    <DayDetailSheet
      open
      ts={monday}
      onClose={nothing}
      onOpenTask={nothing}
      onOpenGrade={nothing}
      onAddTaskOnDay={nothing}
      onAddTerminOnDay={nothing}
      onAddGradeOnDay={nothing}
      onOpenLesson={nothing}
      onOpenAbsence={nothing}
    />,
  );
  screen.getByText('1 Stunde');
  expect(screen.getAllByText('Fach')).toHaveLength(2);
});
