import { newId } from '#/data/base/newId.ts';
import type {
  Absence,
  Deck,
  Flashcard,
  FocusSession,
  Grade,
  Lesson,
  SchoolYear,
  Subject,
  SubjectNote,
  Task,
} from '#/data/model/records.ts';
import type { AppSettings } from '#/data/model/settings.ts';

/** "empty": just after the setup. "full" and "upper" (upper school): in the middle of the year. */
export type SampleName = 'empty' | 'full' | 'upper';

/** Records by local table. */
export type SampleRecords = Record<string, object[]>;

const DAY_MS = 24 * 60 * 60 * 1000;

const SUBJECTS: [name: string, short: string, color: string, teacher: string, room: string][] = [
  ['Mathematik', 'M', '#6366f1', 'Frau Berger', 'B204'],
  ['Deutsch', 'D', '#ec4899', 'Herr Lang', 'A112'],
  ['Englisch', 'E', '#06b6d4', 'Frau Yılmaz', 'A203'],
  ['Physik', 'Ph', '#3b82f6', 'Herr Dr. Freiherr von Hohenstein-Waldburg', 'C101'],
  ['Biologie', 'Bio', '#10b981', 'Frau Öztürk', 'C202'],
  ['Geschichte', 'G', '#f59e0b', 'Herr Sommer', 'A305'],
  ['Wirtschaft und Recht mit Wirtschaftsinformatik', 'WR', '#eab308', 'Frau Klein', 'A301'],
  ['Evangelische Religionslehre', 'Ev', '#a855f7', 'Herr Pfarrer Roth', 'A108'],
  ['Kunst', 'Ku', '#f43f5e', 'Frau Winter', 'K1'],
  ['Sport', 'Sp', '#f97316', 'Herr Kraus', 'Halle'],
];

const SLOTS: [start: string, end: string][] = [
  ['08:00', '08:45'],
  ['08:50', '09:35'],
  ['09:50', '10:35'],
  ['10:40', '11:25'],
  ['11:40', '12:25'],
  ['12:30', '13:15'],
];

const GRADE_KINDS = ['schulaufgabe', 'muendlich', 'stegreif', 'muendlich', 'referat'];

/**
 * The same records on every run of one day, so that pictures can be compared. In "full" and
 * "upper", even their ids are the same. The backend accepts an id from one account only, so a test
 * with an account uses "empty" or, for a full planner, `pupilRecords`.
 */
export function sampleRecords(name: SampleName, now: number): SampleRecords {
  const settings = sampleSettings(name === 'upper');
  if (name === 'empty') {
    // A new id each time, so that several accounts can start with this data.
    return { settings: [settings], schoolYears: [{ ...sampleYear(false, now), id: newId() }] };
  }

  const isUpper = name === 'upper';
  const subjects = sampleSubjects(isUpper, now);
  return {
    settings: [settings],
    schoolYears: [sampleYear(isUpper, now)],
    subjects,
    grades: subjects.flatMap((subject, index) => sampleGrades(subject, index, isUpper, now)),
    lessons: sampleLessons(subjects),
    tasks: sampleTasks(subjects, now),
    absences: sampleAbsences(now),
    focusSessions: sampleFocusSessions(subjects, now),
    subjectNotes: sampleNotes(subjects, now),
    ...sampleCards(subjects, now),
  };
}

function sampleSettings(isUpper: boolean): Partial<AppSettings> {
  return {
    id: 'app',
    onboarded: true,
    name: 'Mia',
    birthDate: '2009-03-14',
    system: isUpper ? 'oberstufe' : 'deutschland',
    region: { country: 'DE', subdivision: 'DE-BY' },
    schoolType: 'G',
    classLevel: isUpper ? '12' : '10a',
  };
}

function sampleYear(isUpper: boolean, now: number): SchoolYear {
  const today = new Date(now);
  const startYear = today.getFullYear() - (today.getMonth() < 7 ? 1 : 0);
  return {
    id: 'year',
    name: `${startYear}/${String(startYear + 1).slice(2)}`,
    startDate: new Date(startYear, 8, 1).getTime(),
    endDate: new Date(startYear + (isUpper ? 2 : 1), 6, 31).getTime(),
    active: true,
    schoolType: 'G',
    region: { country: 'DE', subdivision: 'DE-BY' },
    gradeLevel: isUpper ? 12 : 10,
    createdAt: now - 100 * DAY_MS,
    ...(isUpper && {
      oberstufe: true,
      abitur: { examSubjectIds: ['subject-0', 'subject-1', 'subject-2', 'subject-4', 'subject-5'] },
    }),
  };
}

function sampleSubjects(isUpper: boolean, now: number): Subject[] {
  return SUBJECTS.map(([name, short, color, teacher, room], index) => ({
    id: `subject-${index}`,
    name,
    short,
    color,
    teacher,
    room,
    category: isUpper || index < 4 ? 'hauptfach' : 'nebenfach',
    system: isUpper ? 'oberstufe' : 'deutschland',
    ...(isUpper && index < 3 && { leistungsfach: true }),
    position: index,
    schoolYearId: 'year',
    createdAt: now - 100 * DAY_MS,
  }));
}

/** Between three and six grades, and an announced test for every third subject. */
function sampleGrades(subject: Subject, row: number, isUpper: boolean, now: number): Grade[] {
  const grades = Array.from({ length: 3 + (row % 4) }, (_, index): Grade => {
    const step = (row * 3 + index * 2) % 5;
    return {
      id: `grade-${row}-${index}`,
      subjectId: subject.id,
      schoolYearId: 'year',
      value: isUpper ? 14 - step * 2 : 1 + step,
      kind: isUpper && index === 0 ? 'klausur' : GRADE_KINDS[index % GRADE_KINDS.length],
      date: day(now, -7 - row - index * 15),
      term: 1,
    };
  });
  if (row % 3 !== 0) return grades;

  const announced = { ...grades[0], id: `grade-${row}-next`, value: 0, isPending: true };
  return [...grades, { ...announced, title: 'Lineare Funktionen', date: day(now, 5 + row) }];
}

function sampleLessons(subjects: Subject[]): Lesson[] {
  return [1, 2, 3, 4, 5].flatMap((weekday) =>
    SLOTS.map(([start, end], slot) => {
      const subject = subjects[(weekday * 3 + slot) % subjects.length];
      return {
        id: `lesson-${weekday}-${slot}`,
        subjectId: subject.id,
        schoolYearId: 'year',
        weekday,
        start,
        end,
        room: subject.room,
      };
    }),
  );
}

function sampleTasks(subjects: Subject[], now: number): Task[] {
  const tasks: [title: string, subject: number, dueInDays: number, fields?: Partial<Task>][] = [
    ['Aufgabenheft S. 42, Nr. 3 bis 7', 0, -1],
    ['Vokabeln Unit 4', 2, 0, { priority: 3 }],
    ['Erörterung überarbeiten und die Gliederung mit dem Partner abgleichen', 1, 1],
    ['Protokoll zum Versuch', 3, 3, { done: true, doneAt: now - DAY_MS }],
    ['Schulaufgabe', 0, 6, { kind: 'schulaufgabe', priority: 3 }],
    ['Referat Französische Revolution', 5, 12, { kind: 'projekt' }],
  ];
  return tasks.map(([title, subject, dueInDays, fields], index) => ({
    id: `task-${index}`,
    title,
    subjectId: subjects[subject].id,
    schoolYearId: 'year',
    kind: 'hausaufgabe',
    dueDate: day(now, dueInDays),
    done: false,
    priority: 2,
    createdAt: now - 4 * DAY_MS,
    ...fields,
  }));
}

function sampleAbsences(now: number): Absence[] {
  const absence = {
    schoolYearId: 'year',
    term: 1,
    scope: 'day',
    missed: [],
    createdAt: now,
  } as const;
  return [
    {
      ...absence,
      id: 'absence-0',
      missed: [],
      startDate: day(now, -3),
      endDate: day(now, -2),
      kind: 'krank',
      status: 'offen',
      excuseDueDate: day(now, 4),
    },
    {
      ...absence,
      id: 'absence-1',
      missed: [],
      startDate: day(now, -40),
      endDate: day(now, -40),
      kind: 'arzt',
      status: 'entschuldigt',
    },
  ];
}

function sampleFocusSessions(subjects: Subject[], now: number): FocusSession[] {
  return [35, 50, 25, 60, 45].map((minutes, index) => {
    const endedAt = day(now, -index) + 17 * 60 * 60 * 1000;
    return {
      id: `focus-${index}`,
      subjectId: subjects[index].id,
      mode: 'pomodoro',
      focusedMs: minutes * 60 * 1000,
      startedAt: endedAt - minutes * 60 * 1000,
      endedAt,
      schoolYearId: 'year',
    };
  });
}

function sampleNotes(subjects: Subject[], now: number): SubjectNote[] {
  const note = { title: 'Formelsammlung mitbringen', color: '#fde047', createdAt: now };
  return [{ id: 'note-0', subjectId: subjects[0].id, ...note }];
}

function sampleCards(subjects: Subject[], now: number): { decks: Deck[]; flashcards: Flashcard[] } {
  const words = [
    ['to achieve', 'erreichen'],
    ['although', 'obwohl'],
    ['to borrow', 'ausleihen'],
    ['curious', 'neugierig'],
    ['to forgive', 'verzeihen'],
  ];
  return {
    decks: [
      {
        id: 'deck-0',
        name: 'Unit 4',
        color: '#06b6d4',
        vocab: true,
        subjectId: subjects[2].id,
        createdAt: now,
      },
    ],
    flashcards: words.map(([front, back], index) => ({
      id: `card-${index}`,
      deckId: 'deck-0',
      front,
      back,
      box: 1 + index,
      correctCount: index,
      wrongCount: 1,
      createdAt: now,
    })),
  };
}

/** Local midnight of the day that is `days` days after `now`. */
function day(now: number, days: number): number {
  const date = new Date(now);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime();
}
