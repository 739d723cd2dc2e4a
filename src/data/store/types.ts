import type { StoreApi } from 'zustand';
import type { DeckFile } from '#/learning/deckFile.ts';
import type { Friend, FriendRequest, UserProfile } from '#/social/friendTypes.ts';
import type {
  Absence,
  CardTopic,
  Deck,
  DeckFolder,
  Flashcard,
  FocusSession,
  FriendTask,
  Grade,
  Lesson,
  LessonChange,
  SchoolPeriod,
  SchoolYear,
  Subject,
  SubjectNote,
  Task,
  Term,
  UndoEntry,
} from '../records.ts';
import type { AppSettings } from '../settings.ts';
import type { AbsenceActions } from './absenceActions.ts';
import type { AccountActions } from './accountActions.ts';
import type { DeckActions } from './deckActions.ts';
import type { DeckShareActions } from './deckShareActions.ts';
import type { FocusActions } from './focusActions.ts';
import type { GradeActions } from './gradeActions.ts';
import type { LessonActions } from './lessonActions.ts';
import type { LoadActions } from './load.ts';
import type { NoteActions } from './noteActions.ts';
import type { PhotoActions } from './photoActions.ts';
import type { SchoolYearActions } from './schoolYearActions.ts';
import type { SettingsActions } from './settingsActions.ts';
import type { SubjectActions } from './subjectActions.ts';
import type { SyncActions } from './syncActions.ts';
import type { TaskActions } from './taskActions.ts';
import type { UndoActions } from './undoActions.ts';
import type { WeekRotationActions } from './weekRotationActions.ts';

export interface AuthUser {
  id: string;
  email?: string;
}

/** A deck that a friend sent. */
export interface IncomingDeckShare {
  id: string;
  senderId: string;
  senderName: string;
  deckName: string;
  cardCount: number;
  payload: DeckFile;
  createdAt: number;
}

/** What the store holds; lists marked "year" show the active school year alone. */
export interface AppData {
  /** True once the first `load` has finished, also when it failed, or knows the device is new. */
  loaded: boolean;
  /** The last `load` could not read the database: an empty state says nothing then. */
  loadFailed: boolean;
  /** Null while nothing was ever stored. */
  settings: AppSettings | null;
  /** year */
  subjects: Subject[];
  /** year, active term */
  grades: Grade[];
  /** year, every term */
  allYearGrades: Grade[];
  /** year, by due date */
  tasks: Task[];
  /** year, active period of the upper school */
  lessons: Lesson[];
  schoolYears: SchoolYear[];
  schoolPeriods: SchoolPeriod[];
  activeSchoolYearId: string | null;
  activeSchoolPeriodId: string | null;
  schoolFinished: boolean;
  activeTerm: Term;
  authUser: AuthUser | null;
  /** The stored login was read, or could not be: until then, `authUser` says nothing. */
  loginKnown: boolean;
  syncStatus: 'idle' | 'syncing' | 'error';
  lastSyncedAt: number | null;
  /** The last sync left records out that belong to another account; trying again is of no use. */
  hasRefusedRecords: boolean;
  /** State of the live channel. */
  liveSync: 'off' | 'connecting' | 'live' | 'error';
  /** year, newest first */
  focusSessions: FocusSession[];
  allFocusSessions: FocusSession[];
  /** year, active term, newest first */
  absences: Absence[];
  lessonChanges: LessonChange[];
  subjectNotes: SubjectNote[];
  deckFolders: DeckFolder[];
  decks: Deck[];
  cardTopics: CardTopic[];
  flashcards: Flashcard[];
  /** The last 14 days, newest first. */
  undoHistory: UndoEntry[];
  incomingDeckShares: IncomingDeckShare[];
  friendTasks: FriendTask[];
  friendTasksLoading: boolean;
  dismissedFriendTaskIds: Set<string>;
  myKlasseId: string | null;
  myKlasseName: string | null;
  hasJoinedGroup: boolean;
  /** Subjects of shared homework that match none of the pupil's own. */
  classSubjectNames: string[];
  myProfile: UserProfile | null;
  friends: Friend[];
  incomingRequests: FriendRequest[];
  outgoingRequests: FriendRequest[];
  friendsLoading: boolean;
}

export interface AppState
  extends AppData,
    LoadActions,
    SettingsActions,
    SubjectActions,
    GradeActions,
    TaskActions,
    UndoActions,
    SchoolYearActions,
    LessonActions,
    WeekRotationActions,
    AbsenceActions,
    NoteActions,
    FocusActions,
    PhotoActions,
    DeckActions,
    DeckShareActions,
    SyncActions,
    AccountActions {}

export type SetState = StoreApi<AppState>['setState'];
export type GetState = StoreApi<AppState>['getState'];
