import { now } from '#/data/base/clock.ts';
import { type Fields, isRecord } from '#/data/base/isRecord.ts';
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
  SchoolPeriod,
  SchoolYear,
  Subject,
  SubjectNote,
  Task,
} from '#/data/model/records.ts';
import { BACKUP_TABLES } from '#/data/model/recordTables.ts';
import type { AppSettings } from '#/data/model/settings.ts';

export const BACKUP_VERSION = 6;

/** The records of every school year, as they are stored. */
export interface BackupLists {
  schoolYears: SchoolYear[];
  schoolPeriods: SchoolPeriod[];
  subjects: Subject[];
  grades: Grade[];
  tasks: Task[];
  lessons: Lesson[];
  absences: Absence[];
  subjectNotes: SubjectNote[];
  /** This list and those below are missing from files of earlier versions. */
  lessonChanges?: LessonChange[];
  focusSessions?: FocusSession[];
  deckFolders?: DeckFolder[];
  decks?: Deck[];
  cardTopics?: CardTopic[];
  flashcards?: Flashcard[];
}

/** The content of a backup file. */
export interface BackupFile extends BackupLists {
  version: number;
  /** ISO 8601, UTC. */
  exportedAt: string;
  settings: AppSettings | null;
}

/** Fails with a sentence for the pupil. */
export function parseBackup(text: string): Fields {
  let root: unknown;
  try {
    root = JSON.parse(text);
  } catch {
    throw new Error(
      'Die Datei ist beschädigt oder keine Sicherung. Deine Daten bleiben, wie sie sind.',
    );
  }
  // Without this check, any other JSON file would be imported as an empty planner.
  if (!isRecord(root) || !BACKUP_TABLES.some((name) => Array.isArray(root[name]))) {
    throw new Error('Das ist keine Pultino-Sicherung. Deine Daten bleiben, wie sie sind.');
  }
  return root;
}

export function backupFileName(): string {
  return `merkheft-${new Date(now()).toISOString().slice(0, 10)}.json`;
}

/** An example of the format, for pupils who want to write a file of their own. */
export function sampleBackup(): Omit<BackupFile, 'absences' | 'subjectNotes'> {
  const time = now();
  const year = { cohort: '2025/26', schoolId: null, createdAt: time, updatedAt: time };
  const subject = {
    category: 'hauptfach',
    system: 'deutschland',
    createdAt: time,
    schoolYearId: 'y1',
  } as const;
  const grade = { subjectId: 's1', schoolYearId: 'y1', weight: 1 };

  return {
    version: BACKUP_VERSION,
    exportedAt: new Date(time).toISOString(),
    settings: null,
    schoolYears: [
      {
        id: 'y1',
        name: '2025/26',
        startDate: new Date(2025, 8, 1).getTime(),
        active: true,
        archived: false,
        schoolType: null,
        region: null,
        ...year,
      },
    ],
    schoolPeriods: [{ id: 'p1', schoolYearId: 'y1', kind: 'regular', gradeLevel: null, ...year }],
    subjects: [
      {
        id: 's1',
        name: 'Mathematik',
        short: 'M',
        color: '#6366f1',
        gradingProfile: { mode: 'written-and-other', writtenWeight: 2, otherWeight: 1 },
        ...subject,
      },
      {
        id: 's2',
        name: 'Physik',
        short: 'Ph',
        color: '#3b82f6',
        gradingProfile: { mode: 'written-and-other', writtenWeight: 1, otherWeight: 1 },
        ...subject,
      },
    ],
    grades: [
      {
        id: 'g1',
        value: 2,
        kind: 'schulaufgabe',
        title: '1. SA',
        date: new Date(2025, 9, 14).getTime(),
        ...grade,
      },
      {
        id: 'g2',
        value: 3,
        kind: 'muendlich',
        date: new Date(2025, 10, 5).getTime(),
        weightMultiplier: 1.5,
        ...grade,
      },
    ],
    tasks: [
      {
        id: 't1',
        title: 'Aufgaben S. 42',
        subjectId: 's1',
        kind: 'hausaufgabe',
        dueDate: time + 24 * 60 * 60 * 1000,
        done: false,
        priority: 2,
        createdAt: time,
        schoolYearId: 'y1',
      },
    ],
    lessons: [
      { id: 'l1', subjectId: 's1', weekday: 1, start: '08:00', end: '08:45', schoolYearId: 'y1' },
    ],
  };
}
