import type {
  Deck,
  Flashcard,
  Grade,
  Holiday,
  Lesson,
  Subject,
  Task,
  Term,
} from '#/data/model/records.ts';
import type { GradingSettings } from '#/grades/rules/gradingRules.ts';
import type { LessonCalendar } from '../../quickEntry/entryDates.ts';

type SearchKind =
  | 'Befehl'
  | 'Fach'
  | 'Stunde'
  | 'Kasten'
  | 'Note'
  | 'Aufgabe'
  | 'Karte'
  | 'Freund'
  | 'Ferien'
  | 'Einstellung'
  | 'Seite';

/** One row of the list. */
export interface SearchResult {
  /** Unique within its kind. */
  id: string;
  kind: SearchKind;
  label: string;
  detail: string;
  color?: string;
  /** The icon of a subject. */
  icon?: string;
  /** The path that the row opens. */
  target?: string;
  /** Set for a task that can be ticked off; an appointment has none. */
  taskId?: string;
  taskDone?: boolean;
  /** What a command does. */
  run?: () => Promise<void> | void;
}

export interface SearchFriend {
  userId: string;
  displayName: string;
  friendCode: string;
  /** What the friend does right now; empty when free. */
  status: string;
}

export interface SearchData extends LessonCalendar {
  tasks: Task[];
  grades: Grade[];
  subjects: Subject[];
  lessons: Lesson[];
  decks: Deck[];
  flashcards: Flashcard[];
  holidays: Holiday[];
  friends: SearchFriend[];
  config: GradingSettings;
  /** The number of decimals of an average. */
  digits: number;
  /** The half-year that the app shows; absent outside the upper school. */
  term?: Term;
}
