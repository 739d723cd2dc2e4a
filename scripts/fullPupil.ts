import type {
  Absence,
  CardTopic,
  Deck,
  Flashcard,
  FocusSession,
  Grade,
  Lesson,
  LessonChange,
  SchoolYear,
  Subject,
  SubjectNote,
  Task,
} from '#/data/model/records.ts';
import type { AppSettings } from '#/data/model/settings.ts';

/** Everything that a diligent pupil has entered in eight school years, by local table. */
interface FullPupil {
  settings: Partial<AppSettings>[];
  schoolYears: SchoolYear[];
  subjects: Subject[];
  grades: Grade[];
  tasks: Task[];
  lessons: Lesson[];
  lessonChanges: LessonChange[];
  absences: Absence[];
  focusSessions: FocusSession[];
  subjectNotes: SubjectNote[];
  decks: Deck[];
  cardTopics: CardTopic[];
  flashcards: Flashcard[];
}

const SIZES = {
  schoolYears: 8,
  subjectsPerYear: 15,
  grades: 2500,
  tasks: 6000,
  lessonsPerYear: 32,
  lessonChanges: 1500,
  absences: 300,
  focusSessions: 4000,
  subjectNotes: 240,
  decks: 120,
  topicsPerDeck: 3,
  flashcards: 10_000,
};

const DAY_MS = 24 * 60 * 60 * 1000;
const MINUTE_MS = 60_000;
/** From September to June. */
const DAYS_PER_YEAR = 300;

const SUBJECT_NAMES = [
  'Mathematik',
  'Deutsch',
  'Englisch',
  'Latein',
  'Physik',
  'Chemie',
  'Biologie',
  'Informatik',
  'Geschichte',
  'Geographie',
  'Wirtschaft und Recht',
  'Religion',
  'Kunst',
  'Musik',
  'Sport',
];
const COLORS = ['#6366f1', '#ec4899', '#06b6d4', '#a855f7', '#3b82f6', '#14b8a6', '#f59e0b'];
const GRADE_KINDS = ['schulaufgabe', 'muendlich', 'stegreif', 'muendlich', 'referat', 'sonstige'];
const TASK_TITLES = [
  'Aufgabenheft',
  'Vokabeln lernen',
  'Lesetext zusammenfassen',
  'Übungen',
  'Referat vorbereiten',
  'Protokoll schreiben',
];
const STARTS = ['08:00', '08:50', '09:50', '10:40', '11:40', '12:30', '14:00'];
const ENDS = ['08:45', '09:35', '10:35', '11:25', '12:25', '13:15', '14:45'];

/** Makes random choices that are the same in every run. */
interface Dice {
  /** Both ends included. */
  whole(from: number, to: number): number;
  pick<T>(choices: readonly T[]): T;
}

/** Returns the same records for the same `now` and time zone. */
export function fullPupil(now: number): FullPupil {
  const dice = createDice(20_260_914);
  const schoolYears = createYears(now);
  const subjects = schoolYears.flatMap((year, index) => createSubjects(year, index, dice));
  const lessons = schoolYears.flatMap((year, index) => createLessons(year, index, dice));
  return {
    settings: [
      {
        id: 'app',
        onboarded: true,
        scheduleShareDefaultMigrated: true,
        name: 'Mia',
        region: { country: 'DE', subdivision: 'DE-BY' },
      },
    ],
    schoolYears,
    subjects,
    grades: createGrades(subjects, now, dice),
    tasks: createTasks(subjects, now, dice),
    lessons,
    lessonChanges: createLessonChanges(lessons, schoolYears, dice),
    absences: createAbsences(schoolYears, now, dice),
    focusSessions: createFocusSessions(subjects, now, dice),
    subjectNotes: createNotes(subjects),
    ...createCards(now, dice),
  };
}

/** The last school year in the list is the current one, and active. */
function createYears(now: number): SchoolYear[] {
  const today = new Date(now);
  const lastStart = today.getFullYear() - (today.getMonth() < 7 ? 1 : 0);
  return listOf(SIZES.schoolYears, (index): SchoolYear => {
    const startYear = lastStart - SIZES.schoolYears + 1 + index;
    const startDate = new Date(startYear, 8, 1).getTime();
    const name = `${startYear}/${String(startYear + 1).slice(2)}`;
    const active = index === SIZES.schoolYears - 1;
    return {
      id: `year-${index}`,
      name,
      cohort: name,
      startDate,
      active,
      archived: !active,
      schoolId: null,
      schoolType: 'G',
      region: { country: 'DE', subdivision: 'DE-BY' },
      gradeLevel: 5 + index,
      createdAt: startDate,
      updatedAt: startDate,
    };
  });
}

function createSubjects(year: SchoolYear, yearIndex: number, dice: Dice): Subject[] {
  return listOf(SIZES.subjectsPerYear, (index): Subject => {
    const name = SUBJECT_NAMES[index];
    return {
      id: `subject-${yearIndex}-${index}`,
      name,
      short: name.slice(0, 2),
      color: COLORS[index % COLORS.length],
      category: index < 6 ? 'hauptfach' : 'nebenfach',
      system: 'deutschland',
      gradingProfile: { mode: 'written-and-other', writtenWeight: 2, otherWeight: 1 },
      teacher: dice.pick(['Frau Lindner', 'Herr Brandt', 'Frau Yilmaz', 'Herr Okafor']),
      room: `${dice.pick(['A', 'B', 'C'])}${dice.whole(100, 320)}`,
      position: index,
      schoolYearId: year.id,
      createdAt: year.startDate,
      updatedAt: year.startDate,
    };
  });
}

function createGrades(subjects: Subject[], now: number, dice: Dice): Grade[] {
  return listOf(SIZES.grades, (index): Grade => {
    const { id: subjectId, schoolYearId, createdAt: yearStart } = subjects[index % subjects.length];
    const date = pastDay(yearStart, now, dice);
    return {
      id: `grade-${index}`,
      subjectId,
      schoolYearId,
      value: dice.whole(1, 5),
      kind: dice.pick(GRADE_KINDS),
      title: `${dice.whole(1, 4)}. Leistung`,
      date,
      weight: 1,
      updatedAt: date,
    };
  });
}

function createTasks(subjects: Subject[], now: number, dice: Dice): Task[] {
  return listOf(SIZES.tasks, (index): Task => {
    const { id: subjectId, schoolYearId, createdAt: yearStart } = subjects[index % subjects.length];
    const dueDate = dayIn(yearStart, DAYS_PER_YEAR, dice);
    const done = dueDate < now;
    return {
      id: `task-${index}`,
      title: `${dice.pick(TASK_TITLES)} S. ${index}`,
      subjectId,
      schoolYearId,
      kind: 'hausaufgabe',
      dueDate,
      done,
      ...(done && { doneAt: dueDate }),
      priority: dice.pick([1, 2, 3]),
      createdAt: dueDate - 3 * DAY_MS,
      updatedAt: dueDate,
    };
  });
}

function createLessons(year: SchoolYear, yearIndex: number, dice: Dice): Lesson[] {
  return listOf(SIZES.lessonsPerYear, (index): Lesson => {
    const slot = Math.floor(index / 5);
    return {
      id: `lesson-${yearIndex}-${index}`,
      subjectId: `subject-${yearIndex}-${dice.whole(0, SIZES.subjectsPerYear - 1)}`,
      schoolYearId: year.id,
      weekday: 1 + (index % 5),
      start: STARTS[slot],
      end: ENDS[slot],
      updatedAt: year.startDate,
    };
  });
}

function createLessonChanges(
  lessons: Lesson[],
  schoolYears: SchoolYear[],
  dice: Dice,
): LessonChange[] {
  return listOf(SIZES.lessonChanges, (index): LessonChange => {
    const { id: lessonId, schoolYearId } = lessons[index % lessons.length];
    // Each change of a lesson is in another week, since a lesson has only one change a day.
    const week = Math.floor(index / lessons.length);
    const year = schoolYears.find(({ id }) => id === schoolYearId) ?? schoolYears[0];
    const date = new Date(year.startDate + week * 7 * DAY_MS).setHours(0, 0, 0, 0);
    const kind = dice.pick(['entfall', 'vertretung', 'raum'] as const);
    return {
      id: `lesson-change-${index}`,
      lessonId,
      schoolYearId,
      date,
      kind,
      createdAt: date,
      updatedAt: date,
    };
  });
}

function createAbsences(schoolYears: SchoolYear[], now: number, dice: Dice): Absence[] {
  return listOf(SIZES.absences, (index): Absence => {
    const { id: schoolYearId, startDate: yearStart } = schoolYears[index % schoolYears.length];
    const day = pastDay(yearStart, now, dice);
    return {
      id: `absence-${index}`,
      schoolYearId,
      startDate: day,
      endDate: day,
      scope: 'day',
      missed: [],
      kind: dice.pick(['krank', 'arzt', 'beurlaubt'] as const),
      status: 'entschuldigt',
      createdAt: day,
      updatedAt: day,
    };
  });
}

function createFocusSessions(subjects: Subject[], now: number, dice: Dice): FocusSession[] {
  return listOf(SIZES.focusSessions, (index): FocusSession => {
    const { id: subjectId, schoolYearId, createdAt: yearStart } = subjects[index % subjects.length];
    const startedAt = pastDay(yearStart, now, dice) + dice.whole(14 * 60, 20 * 60) * MINUTE_MS;
    const focusedMs = dice.whole(10, 60) * MINUTE_MS;
    const endedAt = startedAt + focusedMs;
    return {
      id: `focus-session-${index}`,
      subjectId,
      schoolYearId,
      mode: 'pomodoro',
      focusedMs,
      startedAt,
      endedAt,
      updatedAt: endedAt,
    };
  });
}

function createNotes(subjects: Subject[]): SubjectNote[] {
  return listOf(SIZES.subjectNotes, (index): SubjectNote => {
    const { id: subjectId, createdAt } = subjects[index % subjects.length];
    return {
      id: `note-${index}`,
      subjectId,
      title: `Merkzettel ${index}`,
      body: 'Formeln und Sätze für die nächste Schulaufgabe',
      color: '#ef4444',
      createdAt,
      updatedAt: createdAt,
    };
  });
}

function createCards(
  now: number,
  dice: Dice,
): Pick<FullPupil, 'decks' | 'cardTopics' | 'flashcards'> {
  const createdAt = now - 200 * DAY_MS;
  const decks = listOf(
    SIZES.decks,
    (index): Deck => ({
      id: `deck-${index}`,
      name: `${SUBJECT_NAMES[index % SUBJECT_NAMES.length]} ${index}`,
      color: COLORS[index % COLORS.length],
      position: index,
      createdAt,
      updatedAt: createdAt,
    }),
  );
  const cardTopics = decks.flatMap(({ id: deckId }) =>
    listOf(
      SIZES.topicsPerDeck,
      (position): CardTopic => ({
        id: `${deckId}-topic-${position}`,
        deckId,
        name: `Kapitel ${position + 1}`,
        position,
        createdAt,
        updatedAt: createdAt,
      }),
    ),
  );
  const flashcards = listOf(SIZES.flashcards, (index): Flashcard => {
    const { id: topicId, deckId } = cardTopics[index % cardTopics.length];
    const reviewedAt = now - dice.whole(1, 90) * DAY_MS;
    return {
      id: `card-${index}`,
      deckId,
      topicId,
      front: `Frage ${index}: Was bedeutet der Begriff?`,
      back: `Antwort ${index}, mit einem Satz zur Erklärung`,
      box: dice.whole(1, 5),
      correctCount: dice.whole(0, 12),
      wrongCount: dice.whole(0, 5),
      reviewedAt,
      createdAt,
      updatedAt: reviewedAt,
    };
  });
  return { decks, cardTopics, flashcards };
}

/** Midnight of a random day, at most `days` days after the start of the school year. */
function dayIn(yearStart: number, days: number, dice: Dice): number {
  return new Date(yearStart + dice.whole(0, days) * DAY_MS).setHours(0, 0, 0, 0);
}

function pastDay(yearStart: number, now: number, dice: Dice): number {
  const daysSince = Math.floor((now - yearStart) / DAY_MS) - 1;
  return dayIn(yearStart, Math.min(DAYS_PER_YEAR, Math.max(0, daysSince)), dice);
}

function listOf<T>(length: number, create: (index: number) => T): T[] {
  return Array.from({ length }, (_, index) => create(index));
}

function createDice(seed: number): Dice {
  const random = seededRandom(seed);
  const whole = (from: number, to: number) => from + Math.floor(random() * (to - from + 1));
  return { whole, pick: (choices) => choices[whole(0, choices.length - 1)] };
}

/** Numbers from 0 to 1 that are the same for the same seed. */
function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296;
  };
}
