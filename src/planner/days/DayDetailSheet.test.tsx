import { render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildAbsence, buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { DayDetailSheet } from './DayDetailSheet.tsx';

test('the sheet lists the day’s Abitur exams and lessons, and does not count a cancelled lesson', async () => {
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
  const subjects = [buildSubject({ name: 'Mathe' }), buildSubject({ name: 'Kunst' })];
  await db.subjects.bulkAdd(subjects.map((subject) => ({ ...subject, schoolYearId: 'year' })));
  const [maths, art] = subjects.map(({ id }) => id);
  const noon = new Date(2026, 9, 5, 12).getTime();
  const abitur = { examSubjectIds: [maths, art], examDates: { [maths]: noon, [art]: monday - 1 } };
  await db.schoolYears.update('year', { abitur });
  await restart();
  renderSheet(monday);
  screen.getByText('1 Stunde');
  screen.getByText('Mathe');
  screen.getByText('Abiturprüfung');
  // Lessons without a subject are called "Fach".
  expect(screen.getAllByText('Fach')).toHaveLength(2);
});

test('an absence is shown on its day even while another half-year is selected', async () => {
  await startWithYear({ oberstufe: true });
  const monday = new Date(2026, 9, 5).getTime();
  const days = { startDate: monday, endDate: monday };
  const absence = buildAbsence({ ...days, schoolYearId: 'year', term: 1, status: 'entschuldigt' });
  await db.absences.add(absence);
  await restart();
  await useAppStore.getState().setActiveTerm(2);
  renderSheet(monday);
  screen.getByText('Krank · Entschuldigt');
});

function renderSheet(day: number) {
  const nothing = () => {};
  render(
    <DayDetailSheet
      open
      ts={day}
      onClose={nothing}
      onOpenTask={nothing}
      onOpenGrade={nothing}
      onOpenAbitur={nothing}
      onAddTaskOnDay={nothing}
      onAddTerminOnDay={nothing}
      onAddGradeOnDay={nothing}
      onOpenLesson={nothing}
      onOpenAbsence={nothing}
    />,
    { wrapper: MemoryRouter },
  );
}
