import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import * as fc from 'fast-check';
import { createMemoryRouter, MemoryRouter } from 'react-router';
import { RouterProvider } from 'react-router/dom';
import { afterEach, expect, test } from 'vitest';
import { answerRequest } from '#/assistant/chat/conversation/answerService.ts';
import type { ChatMessage } from '#/assistant/chat/conversation/messages.ts';
import { useChatStore } from '#/assistant/chat/conversation/useChatStore.ts';
import { answerSearch, EMPTY_SEARCH } from '#/assistant/search/engine/searchLine.ts';
import { useSearchContext } from '#/assistant/search/palette/useSearchContext.ts';
import { setClock } from '#/data/base/clock.ts';
import { DAY_MS, HOUR_MS } from '#/data/base/dates.ts';
import { db } from '#/data/clients/database.ts';
import type { GradingSystem, SchoolYear, Term } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { GRADING_PROFILE_PRESETS } from '#/data/subjects/gradingProfiles.ts';
import { GradesPage } from '#/grades/GradesPage.tsx';
import { SubjectDetailPage } from '#/grades/SubjectDetailPage.tsx';
import { HomePage } from '#/planner/HomePage.tsx';
import { HomeDialogHost } from '#/planner/home/dialogs/HomeDialogHost.tsx';
import { buildWidgetGrades } from '#/settings/widgets/widgetGrades.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';

/** The results of the last 60 days are in both half-years. */
const TODAY = new Date(2027, 1, 19, 15).getTime();
const NAMES = ['Mathematik', 'Kunst', 'Physik'];

const SCHOOLS: Record<string, { system: GradingSystem; year: Partial<SchoolYear> }> = {
  'a Gymnasium': { system: 'deutschland', year: {} },
  'an Austrian school': { system: 'austria', year: {} },
  'an upper school': { system: 'oberstufe', year: { oberstufe: true } },
  'a Fachoberschule': {
    system: 'oberstufe',
    year: { schoolType: 'F', region: { country: 'DE', subdivision: 'DE-BY' } },
  },
};

/** The number of decimals that the test's pupil has chosen for averages. */
const digitsOf = (system: GradingSystem) => (system === 'austria' ? 1 : 2);

/** `place` and `targetPlace` are positions on the school's grading scale. */
const randomPlanner = fc.record({
  subjects: fc.array(
    fc.record({
      category: fc.constantFrom('hauptfach', 'nebenfach'),
      gradingProfile: fc.constantFrom(undefined, ...GRADING_PROFILE_PRESETS),
      targetPlace: fc.nat(15),
    }),
    { minLength: NAMES.length, maxLength: NAMES.length },
  ),
  grades: fc.array(
    fc.record({
      subject: fc.nat(NAMES.length - 1),
      place: fc.nat(15),
      kind: fc.constantFrom('schulaufgabe', 'klausur', 'muendlich', 'stegreif'),
      weightMultiplier: fc.constantFrom(undefined, undefined, 2),
      isPending: fc.constantFrom(undefined, undefined, undefined, true),
      term: fc.constantFrom<Term>(1, 2),
      daysAgo: fc.nat(60),
    }),
    { minLength: 6, maxLength: 20 },
  ),
  /** The grade that the pupil enters now. */
  entered: fc.record({
    subject: fc.nat(NAMES.length - 1),
    place: fc.nat(15),
    kind: fc.constantFrom('schulaufgabe', 'muendlich'),
  }),
});

const SAMPLES = await fc.sample(randomPlanner, { seed: 1, numRuns: 24 });
const PLANNERS = SAMPLES.map((planner, number) => {
  const schools = Object.keys(SCHOOLS);
  return { planner, number, school: schools[number % schools.length] };
});

afterEach(() => setClock(null));

test.each(PLANNERS)('pages show the same figures at $school, planner $number', async (given) => {
  const { system, year } = SCHOOLS[given.school];
  const name = await fillPlanner(given.planner, system, year);
  const router = openApp();

  const home = figure('.home-tile-value .num', '.home-tile-value');
  const news = screen.getByText(/^Fachschnitt/).textContent ?? '';

  await act(() => router.navigate('/noten'));
  const page = figure('.average-header h1', '.average-header b');
  if (year.oberstufe) fireEvent.click(screen.getByText(/^Halbjahr \(/));
  const widget = widgetGrades();
  expect(page.average).toMatch(/\d/);
  expect({
    home,
    chart: reading('Notenverlauf', 'Gesamtschnitt'),
    widget: { average: widget.averageString, arrow: arrowOf(widget.trendUp) },
    chat: numberIn((await chatAnswer('Wie ist mein Schnitt?')).content),
  }).toEqual({
    home: page,
    chart: page.average,
    widget: page,
    chat: page.average,
  });

  const row = screen.getByText(name, { selector: '.subject-row .title' }).closest('a');
  const inRow = figure('.subject-row-average', '.subject-row-average + span', row);
  fireEvent.click(row as HTMLElement);
  const tile = subjectTile();
  fireEvent.click(screen.getByRole('button', { name: 'Was-wäre-wenn-Rechner' }));
  const chat = await chatAnswer(`Wie ist mein Schnitt in ${name}?`);
  expect({
    row: inRow,
    news: { average: numberIn(news), arrow: arrowIn(news) },
    chart: reading('Verlauf & Schnitt', 'Schnitt'),
    calculator: numberIn(document.querySelector('.what-if-averages dd')?.textContent),
    widget: widget.subjects.find((subject) => subject.name === name)?.averageString,
    search: searchDetail(name),
    chat: formatAverage(chat.cards?.subjectReports[0].value, system, digitsOf(system)),
  }).toEqual({
    row: tile,
    news: tile,
    chart: tile.average,
    calculator: tile.average,
    widget: tile.average,
    search: expect.stringContaining(`Ø ${tile.average}`),
    chat: tile.average,
  });
});

test.each(PLANNERS)(
  'the needed grade that the app names is the worst that reaches the target at $school, planner $number',
  async (given) => {
    const { system, year } = SCHOOLS[given.school];
    await fillPlanner(given.planner, system, year);
    const { valueOptions, goodIsLow } = gradeScale(system);
    const fromBest = goodIsLow ? valueOptions : valueOptions.toReversed();
    const { addGrade, updateGrade } = useAppStore.getState();
    const router = openApp();

    for (const name of NAMES) {
      await act(() => router.navigate(`/noten/${name}`));
      const card = document.querySelector('.target-card')?.textContent ?? '';
      if (card.includes('Trag ein paar Noten ein')) continue;

      const promised = /mindestens (\d+)/.exec(card);
      const needed = promised ? fromBest.indexOf(Number(promised[1])) : null;
      const value = fromBest[needed ?? 0];
      const test = { subjectId: name, kind: 'schulaufgabe', date: TODAY, value };
      const { id } = await act(() => addGrade(test));
      expect(isTargetReached()).toBe(needed !== null);

      const worse = needed === null ? undefined : fromBest[needed + 1];
      if (worse === undefined) continue;
      await act(() => updateGrade(id, { value: worse }));
      expect(isTargetReached()).toBe(false);
    }
  },
);

/** Returns the name of the subject that got a grade just now. */
async function fillPlanner(
  { subjects, grades, entered }: (typeof SAMPLES)[number],
  system: GradingSystem,
  year: Partial<SchoolYear>,
): Promise<string> {
  const { valueOptions } = gradeScale(system);
  const valueAt = (place: number) => valueOptions[place % valueOptions.length];
  const filed = { schoolYearId: 'year' };

  setClock(TODAY - HOUR_MS);
  await startWithYear(year);
  await db.subjects.bulkAdd(
    subjects.map(({ targetPlace, ...fields }, index) => {
      const [id, name] = [NAMES[index], NAMES[index]];
      return buildSubject({
        ...filed,
        ...fields,
        id,
        name,
        system,
        targetAverage: valueAt(targetPlace),
      });
    }),
  );
  await db.grades.bulkAdd(
    grades.map(({ subject, place, daysAgo, term, ...fields }) =>
      buildGrade({
        ...filed,
        ...fields,
        ...(year.oberstufe && { term }),
        subjectId: NAMES[subject],
        value: valueAt(place),
        date: TODAY - daysAgo * DAY_MS,
      }),
    ),
  );
  await restart();
  await useAppStore.getState().setSettings({ averageDigits: digitsOf(system) });
  if (year.oberstufe) await useAppStore.getState().setActiveTerm(2);

  setClock(TODAY);
  const name = NAMES[entered.subject];
  const grade = { subjectId: name, value: valueAt(entered.place), kind: entered.kind, date: TODAY };
  await useAppStore.getState().addGrade(grade);
  return name;
}

function openApp() {
  const home = (
    <HomeDialogHost>
      <HomePage />
    </HomeDialogHost>
  );
  const router = createMemoryRouter([
    { path: '/', element: home },
    { path: '/noten', element: <GradesPage /> },
    { path: '/noten/:subjectId', element: <SubjectDetailPage /> },
  ]);
  render(<RouterProvider router={router} />);
  return router;
}

/** An average with the arrow beside it, as the page shows them. */
function figure(average: string, arrow: string, within: ParentNode | null = document) {
  const textOf = (selector: string) => within?.querySelector(selector)?.textContent;
  return { average: numberIn(textOf(average)), arrow: arrowIn(textOf(arrow)) };
}

function subjectTile() {
  const tile = document.querySelector('.stat-tile');
  const badge = tile?.querySelector('.badge')?.textContent;
  return {
    average: numberIn(tile?.querySelector('.num')?.textContent),
    arrow: arrowOf(badge && badge === 'besser'),
  };
}

/** The chart's figure for its last day, as screen readers get it. */
function reading(chart: string, line: string): string | undefined {
  const text = screen.getByRole('slider', { name: chart }).getAttribute('aria-valuetext');
  return numberIn(text?.split(`${line} `)[1]);
}

function widgetGrades() {
  const { grades, subjects, schoolYears, settings, activeTerm } = useAppStore.getState();
  return buildWidgetGrades(
    grades,
    subjects,
    settings ?? DEFAULT_SETTINGS,
    schoolYears[0],
    activeTerm,
  );
}

function searchDetail(name: string): string | undefined {
  const { result } = renderHook(useSearchContext, { wrapper: MemoryRouter });
  const { rows } = answerSearch({ ...EMPTY_SEARCH, text: name }, result.current);
  return rows.find(({ kind }) => kind === 'Fach')?.detail;
}

async function chatAnswer(text: string): Promise<ChatMessage> {
  const { result } = renderHook(useChatStore);
  const { message } = await answerRequest(
    { text },
    {
      conversation: { messages: [], events: [] },
      readData: result.current,
      requestAiAccess: async () => 'off',
      showHelpHint: () => {},
    },
  );
  return message;
}

function isTargetReached(): boolean {
  return document.querySelector('.target-distance')?.textContent === 'Ziel erreicht';
}

/** Adds ",00" to whole points: a subject's page shows "12" where other places show "12,00". */
function numberIn(text: string | null | undefined): string | undefined {
  const number = /\d+(,\d+)?/.exec(text ?? '')?.[0];
  return number?.includes(',') ? number : number && `${number},00`;
}

function arrowIn(text: string | null | undefined): string | undefined {
  return /[↑↓]/.exec(text ?? '')?.[0];
}

function arrowOf(isUp: boolean | '' | undefined): string | undefined {
  if (isUp === undefined || isUp === '') return undefined;
  return isUp ? '↑' : '↓';
}
