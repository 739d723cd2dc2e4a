import { withoutAbsentFields } from '../base/absentFields.ts';
import { clamp } from '../base/clamp.ts';
import { now } from '../base/clock.ts';
import { addDays } from '../base/dates.ts';
import { newId } from '../base/newId.ts';
import type { FocusSession, Grade, Lesson, Subject, Task, Term } from '../model/records.ts';
import type { SchoolWords } from '../model/schoolWords.ts';

type DemoSubject = Omit<Subject, 'id' | 'schoolYearId' | 'createdAt'>;

/** `targetPoints` determines the generated grades and exam results and is not stored. */
type UpperDemoSubject = DemoSubject & { targetPoints: number };

const MAIN = { system: 'deutschland', category: 'hauptfach' } as const;
const OTHER = { system: 'deutschland', category: 'nebenfach' } as const;
const SCIENCE = {
  ...MAIN,
  gradingProfile: { mode: 'written-and-other', writtenWeight: 1, otherWeight: 1 },
} as const;
const COURSE = { system: 'oberstufe', category: 'hauptfach' } as const;
const ADVANCED_COURSE = { ...COURSE, leistungsfach: true } as const;

type Row = [name: string, short: string, color: string, room: string, teacher: string];

// biome-ignore format: a table
const LOWER_ROWS: [...Row, Pick<DemoSubject, 'system' | 'category' | 'gradingProfile' | 'targetAverage'>][] = [
  ['Mathematik', 'M', '#6366f1', 'B204', 'Frau Lindner', { ...MAIN, targetAverage: 2.5 }],
  ['Deutsch', 'D', '#ec4899', 'A112', 'Herr Brandt', { ...MAIN, targetAverage: 2.5 }],
  ['Englisch', 'E', '#06b6d4', 'A203', 'Frau Yilmaz', { ...MAIN, targetAverage: 2 }],
  ['Latein', 'L', '#a855f7', 'A210', 'Herr Seidel', { ...MAIN, targetAverage: 2.5 }],
  ['Physik', 'Ph', '#3b82f6', 'C101', 'Frau Novak', SCIENCE],
  ['Chemie', 'Ch', '#14b8a6', 'C103', 'Herr Pohl', SCIENCE],
  ['Biologie', 'Bi', '#10b981', 'C202', 'Frau Hartmann', OTHER],
  ['Geschichte', 'G', '#f59e0b', 'A305', 'Herr Okafor', OTHER],
  ['Geographie', 'Geo', '#84cc16', 'A301', 'Frau Winter', OTHER],
  ['Kunst', 'Ku', '#f43f5e', 'K1', 'Frau Marek', OTHER],
  ['Sport', 'Sp', '#f97316', 'Halle', 'Herr Busch', OTHER],
  ['Musik', 'Mu', '#8b5cf6', 'Mu1', 'Frau Engel', OTHER],
];

// biome-ignore format: a table
const UPPER_ROWS: [...Row, Pick<UpperDemoSubject, 'system' | 'category' | 'leistungsfach'>, points: number][] = [
  ['Deutsch', 'D', '#ec4899', 'A112', 'Herr Brandt', ADVANCED_COURSE, 10],
  ['Mathematik', 'M', '#6366f1', 'B204', 'Frau Lindner', ADVANCED_COURSE, 9],
  ['Englisch', 'E', '#06b6d4', 'A203', 'Frau Yilmaz', ADVANCED_COURSE, 12],
  ['Biologie', 'Bi', '#10b981', 'C202', 'Frau Hartmann', COURSE, 11],
  ['Geschichte + Sozialkunde', 'G+Sk', '#f59e0b', 'A305', 'Herr Okafor', COURSE, 10],
  ['Wirtschaft und Recht', 'WR', '#84cc16', 'A301', 'Frau Vogt', COURSE, 9],
  ['Geographie', 'Geo', '#0ea5e9', 'A302', 'Frau Winter', COURSE, 11],
  ['Religion', 'Rel', '#a855f7', 'A108', 'Herr Albers', COURSE, 13],
  ['Sport', 'Sp', '#f97316', 'Halle', 'Herr Busch', COURSE, 13],
  ['W-Seminar Astrophysik', 'W', '#3b82f6', 'C101', 'Frau Novak', COURSE, 11],
  ['P-Seminar Berufsorientierung', 'P', '#14b8a6', 'C103', 'Herr Pohl', COURSE, 12],
];

export const DEMO_SUBJECTS: DemoSubject[] = LOWER_ROWS.map(
  ([name, short, color, room, teacher, rest]) => ({ name, short, color, room, teacher, ...rest }),
);

export const UPPER_DEMO_SUBJECTS: UpperDemoSubject[] = UPPER_ROWS.map(
  ([name, short, color, room, teacher, rest, targetPoints]) => ({
    name,
    short,
    color,
    room,
    teacher,
    ...rest,
    targetPoints,
  }),
);

const DEMO_LESSON_TIMES: Pick<Lesson, 'start' | 'end'>[] = [
  { start: '08:00', end: '08:45' },
  { start: '08:50', end: '09:35' },
  { start: '09:50', end: '10:35' },
  { start: '10:40', end: '11:25' },
  { start: '11:40', end: '12:25' },
  { start: '12:30', end: '13:15' },
  { start: '14:00', end: '14:45' },
  { start: '14:50', end: '15:35' },
];

const HOMEWORK_TITLES = [
  'Aufgabenheft S. 42',
  'Vokabeln lernen',
  'Lesetext zusammenfassen',
  'Übungen 1-5',
  'Referat vorbereiten',
  'Karteikarten erstellen',
];

const MAIN_GRADE_KINDS = [
  'schulaufgabe',
  'schulaufgabe',
  'muendlich',
  'stegreif',
  'muendlich',
  'sonstige',
];
const OTHER_GRADE_KINDS = ['stegreif', 'muendlich', 'projekt', 'muendlich', 'sonstige'];

const UPPER_GRADES = [
  { kind: 'klausur', title: 'Klausur' },
  { kind: 'muendlich', title: 'Mündliche Note' },
  { kind: 'sonstige', title: 'Mitarbeit' },
];

/** How many days ago each half-year of the upper school had its first grade. */
const UPPER_TERMS: [term: Term, daysAgo: number][] = [
  [1, 560],
  [2, 400],
  [3, 220],
  [4, 60],
];

/** Half a year of grades in this subject and, in about half of the cases, an announced test. */
export function demoGrades(subject: Subject, tests: SchoolWords['tests']): Grade[] {
  const isMain = subject.category !== 'nebenfach';
  const kinds = isMain ? MAIN_GRADE_KINDS : OTHER_GRADE_KINDS;
  const of = { subjectId: subject.id, schoolYearId: subject.schoolYearId, weight: 1 };
  let exams = 0;
  const grades = listOf((isMain ? 6 : 3) + randomInteger(0, 2), (index): Grade => {
    const kind = kinds[index % kinds.length];
    if (kind === 'schulaufgabe') exams += 1;
    const value = (subject.targetAverage ?? 2.6) + (Math.random() - 0.45) * 1.8;
    return {
      ...of,
      id: newId(),
      kind,
      title: demoGradeTitle(kind, exams, tests),
      value: Math.round(clamp(value, 1, 5)),
      date: dayFromNow(-(140 - 18 * index + randomInteger(0, 5))),
    };
  });
  if (Math.random() < 0.5) return grades;

  const announced: Grade = {
    ...of,
    id: newId(),
    kind: 'schulaufgabe',
    title: `${tests.schulaufgabe.name} (steht aus)`,
    value: 0,
    isPending: true,
    date: dayFromNow(7 + randomInteger(0, 13)),
  };
  return [...grades, announced];
}

/** Three grades in each of the four half-years, around the subject's target points. */
export function upperDemoGrades(subject: Subject, targetPoints: number): Grade[] {
  return UPPER_TERMS.flatMap(([term, daysAgo]) =>
    UPPER_GRADES.map(({ kind, title }, index) => ({
      id: newId(),
      subjectId: subject.id,
      schoolYearId: subject.schoolYearId,
      kind,
      title,
      value: clamp(Math.round(targetPoints + (Math.random() - 0.45) * 4), 0, 15),
      weight: 1,
      date: dayFromNow(-(daysAgo - 20 * index + randomInteger(0, 5))),
      term,
    })),
  );
}

export function demoLessons(subjects: Subject[]): Lesson[] {
  return [1, 2, 3, 4, 5].flatMap((weekday) =>
    shuffled(subjects)
      .slice(0, 5 + randomInteger(0, 1))
      .map((subject, index) => ({
        id: newId(),
        subjectId: subject.id,
        schoolYearId: subject.schoolYearId,
        weekday,
        ...DEMO_LESSON_TIMES[index],
        room: subject.room,
      })),
  );
}

export function demoTasks(
  subjects: Subject[],
  schoolYearId: string,
  tests: SchoolWords['tests'],
): Task[] {
  const subjectId = (name: string) => subjects.find((subject) => subject.name === name)?.id;
  const homework = listOf(
    8,
    (index): Omit<Task, 'id' | 'schoolYearId'> => ({
      title: oneOf(HOMEWORK_TITLES),
      kind: 'hausaufgabe',
      subjectId: oneOf(subjects).id,
      dueDate: dayFromNow(index - 1),
      done: index < 2,
      doneAt: index < 2 ? dayFromNow(-1) : undefined,
      priority: randomInteger(1, 3) as Task['priority'],
      createdAt: dayFromNow(-(3 + index)),
    }),
  );
  const others: Omit<Task, 'id' | 'schoolYearId'>[] = [
    {
      title: `${tests.schulaufgabe.name} Mathe`,
      kind: 'schulaufgabe',
      subjectId: subjectId('Mathematik'),
      dueDate: dayFromNow(9),
      done: false,
      priority: 3,
      createdAt: dayFromNow(-5),
    },
    {
      title: 'Vokabeltest Latein',
      kind: 'test',
      subjectId: subjectId('Latein'),
      dueDate: dayFromNow(2),
      done: false,
      priority: 2,
      createdAt: dayFromNow(-2),
    },
    {
      title: 'Bibliotheksausweis abholen',
      kind: 'todo',
      dueDate: dayFromNow(4, 14),
      done: false,
      priority: 1,
      createdAt: dayFromNow(-1),
    },
  ];
  return [...homework, ...others].map((task) =>
    withoutAbsentFields({ ...task, id: newId(), schoolYearId }),
  );
}

/** One session on each of the last five days; today's session ends now. */
export function demoFocusSessions(schoolYearId: string): FocusSession[] {
  return [35, 45, 50, 30, 60].map((minutes, daysAgo) => {
    const focusedMs = minutes * 60_000;
    const startedAt = daysAgo === 0 ? now() - focusedMs : addDays(now(), -daysAgo).getTime();
    const endedAt = startedAt + focusedMs;
    return { id: newId(), mode: 'pomodoro', focusedMs, startedAt, endedAt, schoolYearId };
  });
}

function demoGradeTitle(kind: string, exams: number, tests: SchoolWords['tests']): string {
  switch (kind) {
    case 'schulaufgabe':
      return `${exams}. ${tests.schulaufgabe.name}`;
    case 'stegreif':
      return tests.stegreif.name;
    case 'muendlich':
      return 'Mündliche Note';
    case 'projekt':
      return 'Projekt';
    default:
      return 'Sonstige Leistung';
  }
}

/** The given full hour on the day that is `days` days from now. */
function dayFromNow(days: number, hour = 8): number {
  return addDays(now(), days).setHours(hour, 0, 0, 0);
}

function listOf<T>(length: number, create: (index: number) => T): T[] {
  return Array.from({ length }, (_, index) => create(index));
}

/** Returns `from`, `to` or an integer between them. */
function randomInteger(from: number, to: number): number {
  return from + Math.floor(Math.random() * (to - from + 1));
}

function oneOf<T>(choices: T[]): T {
  return choices[randomInteger(0, choices.length - 1)];
}

function shuffled<T>(items: T[]): T[] {
  return items
    .map((item) => ({ item, rank: Math.random() }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ item }) => item);
}
