import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { emitNativeAction } from '#/shell/links/nativeActions.ts';
import { AtRest } from '#/shell/navigation/AtRest.tsx';
import {
  buildAbsence,
  buildGrade,
  buildLesson,
  buildSubject,
  buildTask,
} from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { HomePage } from './HomePage.tsx';
import { HomeDialogHost } from './home/dialogs/HomeDialogHost.tsx';

vi.mock('#/data/hooks/useRegionHolidays.ts', () => {
  const holidays = [
    { id: 'autumn', name: 'Herbstferien', startDate: '2026-10-26', endDate: '2026-10-30' },
    { id: 'public-1', name: 'Feiertag', startDate: '2026-11-06', endDate: '2026-11-06' },
    { id: 'summer', name: 'Sommerferien', startDate: '2027-08-02', endDate: '2027-09-13' },
  ];
  return { useRegionHolidays: () => holidays, useIsHoliday: () => false };
});

const at = (day: number, hour = 0, minute = 0) => new Date(2026, 9, day, hour, minute).getTime();
const maths = buildSubject({ schoolYearId: 'year' });

beforeAll(() => import('./home/dialogs/HomeDialogs.tsx'), 60_000);

beforeEach(async () => {
  setClock(at(23, 8, 20));
  await startWithYear();
  await db.subjects.add(maths);
  await db.lessons.add(buildLesson({ schoolYearId: 'year', subjectId: maths.id, weekday: 5 }));
  await restart();
});

afterEach(() => setClock(null));

function Home({ isResting = false }) {
  return (
    <MemoryRouter>
      <HomeDialogHost>
        <AtRest isResting={isResting}>
          <HomePage />
        </AtRest>
      </HomeDialogHost>
    </MemoryRouter>
  );
}

function wakeAt(time: number) {
  setClock(time);
  fireEvent(document, new Event('visibilitychange'));
}

const heading = () => screen.getByRole('heading', { level: 1 }).textContent;

test('a page that stays open changes when the holidays begin and end', async () => {
  await useAppStore.getState().setSettings({ dashboardGreetingStyle: 'fun' });
  render(<Home />);
  expect(heading()).toBe('Aufstehen');
  expect(screen.getByRole('button', { name: /GERADE JETZT/ }).textContent).toContain('noch 25 min');

  wakeAt(at(30, 11));
  expect(heading()).toBe('Mittag');
  screen.getByText('Freitag, 30. Oktober · Herbstferien');
  screen.getByText('Schöne Ferien!');

  wakeAt(at(31));
  screen.getByText('Heute keine Stunden');

  wakeAt(new Date(2026, 10, 6, 8, 20).getTime());
  screen.getByText('Freitag, 6. November · Feiertag');
  screen.getByText('Heute keine Stunden');

  wakeAt(new Date(2027, 7, 10).getTime());
  screen.getByText(/Du bist noch im Schuljahr 2026\/27\./);
});

test('a lesson without a room of its own is in that of its subject', async () => {
  await useAppStore.getState().updateSubject(maths.id, { room: 'B12' });
  render(<Home />);
  expect(screen.getByRole('button', { name: /GERADE JETZT/ }).textContent).toContain('B12');
});

test('a cancelled lesson is neither counted nor treated as the running lesson', async () => {
  const lesson = buildLesson({ schoolYearId: 'year', subjectId: maths.id, weekday: 5 });
  await db.lessons.add({ ...lesson, start: '09:00', end: '09:45' });
  await db.lessonChanges.add({
    id: 'change',
    schoolYearId: 'year',
    lessonId: lesson.id,
    date: at(23),
    kind: 'entfall',
  });
  await db.grades.add(
    buildGrade({ schoolYearId: 'year', subjectId: maths.id, isPending: true, date: at(22) }),
  );
  setClock(at(23, 9, 10));
  await restart();
  render(<Home />);
  screen.getByText('Freitag, 23. Oktober · 1 Stunde heute');
  expect(screen.queryByText(/^Jetzt in/)).toBeNull();
});

test('appointments are shown on their day and, once no lesson is left, on the day before', async () => {
  const appointment = (title: string, day: number) =>
    buildTask({ schoolYearId: 'year', kind: 'termin', title, dueDate: at(day) });
  const days = { Zahnarzt: 23, Konzert: 24, Kieferorthopäde: 26, Impfung: 27 };
  const titles = Object.keys(days);
  await db.tasks.bulkAdd(Object.entries(days).map((entry) => appointment(...entry)));
  await restart();
  render(<Home />);
  const shown = () => titles.filter((title) => screen.queryByText(title));
  expect(shown()).toEqual(['Zahnarzt']);
  wakeAt(at(23, 18));
  expect(shown()).toEqual(['Zahnarzt', 'Konzert']);
  wakeAt(at(25, 18));
  expect(shown()).toEqual(['Kieferorthopäde']);
  wakeAt(at(26, 9));
  screen.getByText('Schöne Ferien!');
  expect(shown()).toEqual(['Kieferorthopäde', 'Impfung']);
});

test('a new grade appears among the events at once, before the next tick of the clock', async () => {
  render(<Home />);
  screen.getByText('Ø –');
  setClock(at(23, 8, 20) + 5000);
  const grade = { subjectId: maths.id, value: 2, kind: 'muendlich', date: at(23) };
  await act(() => useAppStore.getState().addGrade(grade));
  screen.getByText('Neue Note · Mathematik');
});

test('who was ill on the day of a test is asked for the new day, and saving that makes no grade', async () => {
  const exam = { schoolYearId: 'year', subjectId: maths.id, isPending: true, date: at(22) };
  await db.grades.add(buildGrade(exam));
  await db.absences.add(buildAbsence({ schoolYearId: 'year', startDate: at(22) }));
  await restart();
  render(<Home />);
  screen.getByText('Gestern gefehlt');
  fireEvent.click(screen.getByRole('button', { name: 'Neuer Termin →' }));
  fireEvent.change(await screen.findByLabelText('Datum'), { target: { value: '2026-11-03' } });
  fireEvent.click(screen.getByRole('button', { name: 'Speichern' }));
  await waitFor(() => expect(screen.queryByText('Gestern gefehlt')).toBeNull());
  const date = new Date(2026, 10, 3).getTime();
  expect(await db.grades.toArray()).toMatchObject([{ isPending: true, date }]);
});

test('a handed-in excuse is stored without its deadline', async () => {
  const absence = buildAbsence({ schoolYearId: 'year', excuseDueDate: at(23) });
  await db.absences.add(absence);
  await restart();
  render(<Home />);
  fireEvent.click(screen.getByRole('button', { name: 'Abgegeben' }));

  await waitFor(() => expect(screen.queryByText('Entschuldigung fehlt')).toBeNull());
  const stored = await db.absences.get(absence.id);
  expect(stored?.status).toBe('entschuldigt');
  expect(stored).not.toHaveProperty('excuseDueDate');
});

test('the dialog that a widget asks for opens once the page is shown, and stays open when the page is hidden', async () => {
  emitNativeAction({ kind: 'add_task', subjectId: maths.id });
  const { rerender } = render(<Home />);
  const editor = await screen.findByRole('dialog');
  expect(editor.textContent).toMatch(/^Mathematik/);

  rerender(<Home isResting />);
  expect(screen.getByRole('dialog')).toBe(editor);
});

test('without lessons and tasks, the page offers to enter both', async () => {
  await db.lessons.clear();
  await restart();
  render(<Home />);
  screen.getByRole('link', { name: 'Stundenplan anlegen' });
  wakeAt(at(26));
  screen.getByText('Schöne Ferien!');
  screen.getByRole('link', { name: 'Stundenplan anlegen' });
  fireEvent.click(screen.getByRole('button', { name: 'Aufgabe' }));
  await screen.findByRole('dialog', { name: 'Neue Aufgabe' });
});
