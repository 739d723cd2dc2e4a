import type { AbiturExamDate } from '#/abitur/dates/examDates.ts';
import type { OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type {
  Absence,
  Deck,
  Flashcard,
  FocusSession,
  Grade,
  Holiday,
  Subject,
  Task,
  Term,
  UndoEntry,
} from '#/data/model/records.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import type { GradingSettings } from '#/grades/rules/gradingRules.ts';
import type { AssistantAction } from '../proposals/action.ts';
import type { LessonCalendar } from '../quickEntry/entryDates.ts';

export type Entry = { task: Task } | { grade: Grade };

/** By the code with which the AI names an entry, such as T2 or P1. */
export type EntriesByCode = ReadonlyMap<string, Entry>;

export interface ShownItem {
  type: 'task' | 'grade';
  id: string;
}

export interface FriendStatus {
  userId: string;
  name: string;
  /** Such as "hat gerade keinen Unterricht" or "Stundenplan wird noch geladen". */
  status: string;
  avatarUrl?: string | null;
}

export type AssistantTimetable = Required<LessonCalendar>;

/** Everything that an answer is made from. */
export interface AssistantContext extends AssistantTimetable {
  /** What the pupil has written. */
  message?: string;
  /** What the pupil has written before, if the message completes or corrects it. */
  order?: string;
  /** Null where no reminder can come: in a browser without an account. */
  notifications?: NotificationSettings | null;
  tasks: Task[];
  /** In the upper school, those of the half-year shown, and the announced tests of all four. */
  grades: Grade[];
  allYearGrades: Grade[];
  subjects: Subject[];
  config: GradingSettings;
  /** The number of decimals of an average. */
  digits: number;
  /** The half-year of the upper school that is shown; absent in other years. */
  term?: Term;
  /** Earliest first. */
  abiturExams?: AbiturExamDate[];
  /** Only needed for the intent "friends". */
  friends?: FriendStatus[];
  /** The last attempt to load the friends has failed. */
  friendsFailed?: boolean;
  /** The items of the newest answer cards, tasks first. */
  shown: ShownItem[];
  decks: Deck[];
  flashcards: Flashcard[];
  /** The days on which flashcards were reviewed, as YYYY-MM-DD. */
  reviewDays?: string[];
  focusSessions: FocusSession[];
  /** The focus sessions of all school years, which the streak needs. */
  allFocusSessions: FocusSession[];
  /** In the upper school, those of the half-year shown, and the open excuses of all four. */
  absences: Absence[];
  allYearAbsences: Absence[];
  entries: EntriesByCode;
  /** Newest first. */
  undoHistory: UndoEntry[];
}

export interface SubjectAverageRow {
  subject: Subject;
  value: number;
  /** The number of the subject's grades that are not pending. */
  count: number;
}

export interface SubjectInfo {
  subject: Subject;
  /** `date` is a local midnight in epoch milliseconds. */
  nextLesson: { date: number; start: string; end: string; room?: string } | null;
  average: number | null;
  openTasks: number;
  nextTest: Grade | null;
}

export interface DeckSummary {
  deck: Deck;
  /** The number of cards, and how many of them are due. */
  total: number;
  due: number;
}

export interface AnswerStat {
  label: string;
  value: string;
}

export interface AssistantAnswer {
  /** The sentence above the cards. */
  lead: string;
  tasks: Task[];
  lessons: OverlaidLesson[];
  grades: Grade[];
  averages: SubjectAverageRow[];
  holidays: Holiday[];
  friends: FriendStatus[];
  actions: AssistantAction[];
  subjectInfos: SubjectInfo[];
  decks: DeckSummary[];
  stats: AnswerStat[];
  absences: Absence[];
  /** How many matching items are not listed. */
  more: number;
  help: boolean;
  /** Some of the proposals in `actions` exclude each other, so "accept all" is not offered. */
  hasAlternatives: boolean;
}

export function answerOf(lead: string, fields?: Partial<AssistantAnswer>): AssistantAnswer {
  return {
    lead,
    tasks: [],
    lessons: [],
    grades: [],
    averages: [],
    holidays: [],
    friends: [],
    actions: [],
    subjectInfos: [],
    decks: [],
    stats: [],
    absences: [],
    more: 0,
    help: false,
    hasAlternatives: false,
    ...fields,
  };
}
