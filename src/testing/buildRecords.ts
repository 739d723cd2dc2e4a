/*
 * Builds complete records from the few fields that matter to a test. The builders fill in defaults
 * and spread the given fields last, so a test can replace any default, even the id. The ids come
 * from one shared counter, so they depend on the order of the calls; tests should compare with
 * `record.id` rather than a literal such as `test-3`.
 */
import type { Timetable } from '#/data/calendar/dayResolution.ts';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import type {
  Absence,
  Flashcard,
  FocusSession,
  Grade,
  Holiday,
  Lesson,
  Subject,
  Task,
} from '#/data/model/records.ts';

let count = 0;

function nextId(): string {
  count += 1;
  return `test-${count}`;
}

export function buildSubject(fields: Partial<Subject> = {}): Subject {
  return {
    id: nextId(),
    name: 'Mathematik',
    color: '#3b82f6',
    category: 'hauptfach',
    system: 'deutschland',
    createdAt: 0,
    ...fields,
  };
}

export function buildGrade(fields: Partial<Grade> = {}): Grade {
  return { id: nextId(), subjectId: '', value: 2, kind: 'muendlich', date: 0, ...fields };
}

export function buildTask(fields: Partial<Task> = {}): Task {
  return {
    id: nextId(),
    title: 'Lesen',
    kind: 'hausaufgabe',
    done: false,
    priority: 2,
    createdAt: 0,
    ...fields,
  };
}

/** School holidays, both days included. */
export function buildHoliday(name: string, startDate: string, endDate: string): Holiday {
  return { id: nextId(), cacheKey: 'DE-BY:2026', name, startDate, endDate };
}

/**
 * Replaces the id from `buildHoliday` with a prefixed one. This takes two numbers from the
 * counter: as the first record, it gets `public-test-2`.
 */
export function buildPublicHoliday(name: string, day: string): Holiday {
  return { ...buildHoliday(name, day, day), id: `public-${nextId()}` };
}

/** One whole day unless an `endDate` is given. */
export function buildAbsence(fields: Partial<Absence> = {}): Absence {
  // The end follows a given start; without this, an absence that only sets `startDate` would end
  // at 0, before it begins.
  return {
    id: nextId(),
    startDate: 0,
    endDate: fields.startDate ?? 0,
    scope: 'day',
    missed: [],
    kind: 'krank',
    status: 'offen',
    createdAt: 0,
    ...fields,
  };
}

export function buildLesson(fields: Partial<Lesson> = {}): Lesson {
  return { id: nextId(), subjectId: '', weekday: 1, start: '08:00', end: '08:45', ...fields };
}

export function buildFlashcard(fields: Partial<Flashcard> = {}): Flashcard {
  const progress = { box: 1, correctCount: 0, wrongCount: 0 };
  return {
    id: nextId(),
    deckId: '',
    front: 'house',
    back: 'Haus',
    ...progress,
    createdAt: 0,
    ...fields,
  };
}

export function buildFocusSession(
  startedAt: number,
  minutes: number,
  fields: Partial<FocusSession> = {},
): FocusSession {
  // 25 minutes give 1,500,000 ms, and the session ends that long after its start, without pauses.
  // Overriding `focusedMs` in `fields` does not move `endedAt`.
  const focusedMs = minutes * 60_000;
  return {
    id: nextId(),
    mode: 'timer',
    focusedMs,
    startedAt,
    endedAt: startedAt + focusedMs,
    ...fields,
  };
}

/** Empty and without rotation weeks, apart from the given fields. */
export function buildTimetable(fields: Partial<Timetable> = {}): Timetable {
  const noRecords = { lessons: [], lessonChanges: [], holidays: [], absences: [] };
  return { ...noRecords, weekOf: noWeekResolver, ...fields };
}
