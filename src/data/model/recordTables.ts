import { compareGerman } from '../base/german.ts';
import type {
  Absence,
  CardTopic,
  Deck,
  DeckFolder,
  Flashcard,
  FocusSession,
  Grade,
  Lesson,
  LessonChange,
  Photo,
  SchoolPeriod,
  SchoolYear,
  Subject,
  SubjectNote,
  SyncedRecord,
  Task,
  UndoEntry,
} from './records.ts';
import { absenceInActiveTerm, inActiveTerm, lessonInActiveTerm } from './terms.ts';

export interface RecordTypes {
  subjects: Subject;
  grades: Grade;
  tasks: Task;
  lessons: Lesson;
  lessonChanges: LessonChange;
  absences: Absence;
  schoolYears: SchoolYear;
  schoolPeriods: SchoolPeriod;
  focusSessions: FocusSession;
  subjectNotes: SubjectNote;
  deckFolders: DeckFolder;
  decks: Deck;
  cardTopics: CardTopic;
  flashcards: Flashcard;
  photos: Photo;
  undoHistory: UndoEntry;
}

export type RecordTableName = keyof RecordTypes;

/** The school year and half-year whose records the lists of the store show. */
export interface ActiveView {
  /** Null shows the records of every year. */
  schoolYear: SchoolYear | null;
  term: number;
}

/** A list of the store with records of one table. */
export interface StateList<T> {
  name: string;
  shows?: (record: T, view: ActiveView) => boolean;
  /** Absent if the order does not matter. */
  compare?: (a: T, b: T) => number;
}

interface RecordTable<T extends SyncedRecord> {
  /** Secondary indexes of the local table. */
  indexes: string;
  /** The backend table; null for school periods, which `schoolPeriodService.ts` synchronises. */
  cloud: string | null;
  /** Whether a row is a valid record of this kind; invalid rows are removed. */
  isValid: (row: Partial<T>) => boolean;
  lists: StateList<T>[];
}

const inYear = (record: { schoolYearId?: string }, { schoolYear }: ActiveView) =>
  !schoolYear || record.schoolYearId === schoolYear.id;

/** Older versions stored school years in other tables too. */
function isNoSchoolYear(row: object): boolean {
  const { startDate, cohort } = row as Partial<SchoolYear>;
  return startDate == null && cohort == null;
}

/** One row for each kind of record: how it is stored, checked, shown and synchronised. */
export const RECORD_TABLES: { [Name in RecordTableName]: RecordTable<RecordTypes[Name]> } = {
  subjects: {
    indexes: 'name, system, category, schoolYearId, createdAt',
    cloud: 'subjects',
    isValid: isNoSchoolYear,
    lists: [{ name: 'subjects', shows: inYear, compare: compareSubjects }],
  },
  grades: {
    indexes: 'subjectId, schoolYearId, date, kind, isPending',
    cloud: 'grades',
    isValid: (row) => isNoSchoolYear(row) && Boolean(row.subjectId),
    lists: [
      {
        name: 'grades',
        shows: (grade, view) =>
          inYear(grade, view) && inActiveTerm(grade, view.schoolYear, view.term),
      },
      { name: 'allYearGrades', shows: inYear },
    ],
  },
  tasks: {
    indexes: 'subjectId, schoolYearId, dueDate, done, kind, priority, createdAt',
    cloud: 'tasks',
    isValid: (row) => isNoSchoolYear(row) && Boolean(row.title),
    lists: [{ name: 'tasks', shows: inYear, compare: compareTasks }],
  },
  lessons: {
    indexes: 'subjectId, schoolYearId, weekday, start',
    cloud: 'lessons',
    isValid: (row) => isNoSchoolYear(row) && row.weekday != null && row.start != null,
    lists: [
      {
        name: 'lessons',
        shows: (lesson, view) =>
          inYear(lesson, view) && lessonInActiveTerm(lesson, view.schoolYear, view.term),
      },
    ],
  },
  lessonChanges: {
    indexes: 'lessonId, date, schoolYearId, [date+lessonId]',
    cloud: 'lesson_changes',
    isValid: (row) => isNoSchoolYear(row) && Boolean(row.lessonId),
    lists: [{ name: 'lessonChanges' }],
  },
  absences: {
    indexes: 'schoolYearId, startDate, status, createdAt',
    cloud: 'absences',
    isValid: (row) =>
      row.startDate != null &&
      row.endDate != null &&
      Boolean(row.scope) &&
      Array.isArray(row.missed),
    lists: [
      {
        name: 'absences',
        shows: (absence, view) =>
          inYear(absence, view) && absenceInActiveTerm(absence, view.schoolYear, view.term),
        compare: newestAbsenceFirst,
      },
      { name: 'allYearAbsences', shows: inYear, compare: newestAbsenceFirst },
    ],
  },
  schoolYears: {
    indexes: 'active, archived, cohort, startDate, createdAt',
    cloud: 'school_years',
    isValid: (row) => row.startDate != null,
    lists: [{ name: 'schoolYears', compare: (a, b) => b.startDate - a.startDate }],
  },
  schoolPeriods: {
    indexes: 'schoolYearId, kind, gradeLevel, cohort, updatedAt, createdAt',
    cloud: null,
    isValid: (row) => Boolean(row.schoolYearId),
    lists: [{ name: 'schoolPeriods' }],
  },
  focusSessions: {
    indexes: 'subjectId, gradeId, schoolYearId, startedAt',
    cloud: 'focus_sessions',
    isValid: isNoSchoolYear,
    lists: [
      { name: 'focusSessions', shows: inYear, compare: newestStartFirst },
      { name: 'allFocusSessions', compare: newestStartFirst },
    ],
  },
  subjectNotes: {
    indexes: 'subjectId, createdAt',
    cloud: 'subject_notes',
    isValid: isNoSchoolYear,
    lists: [{ name: 'subjectNotes', compare: (a, b) => b.createdAt - a.createdAt }],
  },
  deckFolders: {
    indexes: 'position, createdAt',
    cloud: 'deck_folders',
    isValid: isNoSchoolYear,
    lists: [{ name: 'deckFolders', compare: byPosition }],
  },
  decks: {
    indexes: 'subjectId, folderId, position, createdAt',
    cloud: 'decks',
    isValid: isNoSchoolYear,
    lists: [{ name: 'decks', compare: compareDecks }],
  },
  cardTopics: {
    indexes: 'deckId, position, createdAt',
    cloud: 'card_topics',
    isValid: isNoSchoolYear,
    lists: [{ name: 'cardTopics', compare: byPosition }],
  },
  flashcards: {
    indexes: 'deckId, topicId, box, createdAt',
    cloud: 'flashcards',
    isValid: isNoSchoolYear,
    lists: [{ name: 'flashcards', compare: (a, b) => a.createdAt - b.createdAt }],
  },
  photos: {
    indexes: 'refId, refType, createdAt',
    cloud: 'photos',
    isValid: isNoSchoolYear,
    lists: [],
  },
  undoHistory: {
    indexes: 'createdAt, entityType, entityId',
    cloud: 'undo_history',
    isValid: isNoSchoolYear,
    lists: [{ name: 'undoHistory', compare: (a, b) => b.createdAt - a.createdAt }],
  },
};

export const RECORD_TABLE_NAMES = Object.keys(RECORD_TABLES) as RecordTableName[];

/** Sorts by ascending `position`, then by name. Records without a position come last. */
export function compareSubjects(a: Positioned, b: Positioned): number {
  const difference = (a.position ?? Infinity) - (b.position ?? Infinity);
  return difference || compareGerman(a.name, b.name);
}

function compareDecks(a: Positioned, b: Positioned): number {
  return compareSubjects(a, b);
}

interface Positioned {
  name: string;
  position?: number;
}

function byPosition(a: Positioned, b: Positioned): number {
  return (a.position ?? 0) - (b.position ?? 0);
}

function compareTasks(a: Task, b: Task): number {
  return (a.dueDate ?? Infinity) - (b.dueDate ?? Infinity) || 0;
}

function newestAbsenceFirst(a: Absence, b: Absence): number {
  return b.startDate - a.startDate;
}

function newestStartFirst(a: FocusSession, b: FocusSession): number {
  return b.startedAt - a.startedAt;
}

/** The tables of a backup file, in the order in which they are written. */
export const BACKUP_TABLES = [
  'schoolYears',
  'schoolPeriods',
  'subjects',
  'grades',
  'tasks',
  'lessons',
  'absences',
  'subjectNotes',
  // Files of earlier versions lack the tables below; their import leaves these tables unchanged.
  'lessonChanges',
  'focusSessions',
  'deckFolders',
  'decks',
  'cardTopics',
  'flashcards',
] as const;

export type BackupTable = (typeof BACKUP_TABLES)[number];
