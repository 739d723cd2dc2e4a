import { create } from 'zustand';
import { type AbsenceActions, createAbsenceActions } from './actions/absenceActions.ts';
import { createDeckActions, type DeckActions } from './actions/deckActions.ts';
import { createDeckShareActions, type DeckShareActions } from './actions/deckShareActions.ts';
import { createFocusActions, type FocusActions } from './actions/focusActions.ts';
import { createFriendActions, type FriendActions } from './actions/friendActions.ts';
import { createFriendTaskActions, type FriendTaskActions } from './actions/friendTaskActions.ts';
import { createGradeActions, type GradeActions } from './actions/gradeActions.ts';
import { createLessonActions, type LessonActions } from './actions/lessonActions.ts';
import { createNoteActions, type NoteActions } from './actions/noteActions.ts';
import { createPhotoActions, type PhotoActions } from './actions/photoActions.ts';
import { createSchoolMoveActions, type SchoolMoveActions } from './actions/schoolMoveActions.ts';
import { createSchoolYearActions, type SchoolYearActions } from './actions/schoolYearActions.ts';
import { createSettingsActions, type SettingsActions } from './actions/settingsActions.ts';
import {
  createSharedHomeworkActions,
  type SharedHomeworkActions,
} from './actions/sharedHomeworkActions.ts';
import { createSubjectActions, type SubjectActions } from './actions/subjectActions.ts';
import { createTaskActions, type TaskActions } from './actions/taskActions.ts';
import { createTimetableActions, type TimetableActions } from './actions/timetableActions.ts';
import { createUndoActions, type UndoActions } from './actions/undoActions.ts';
import {
  createWeekRotationActions,
  type WeekRotationActions,
} from './actions/weekRotationActions.ts';
import type { AppData } from './core/types.ts';
import { type AccountActions, createAccountActions } from './session/accountActions.ts';
import { followState } from './session/followState.ts';
import { createLoadActions, type LoadActions } from './session/load.ts';
import { createSyncActions, type SyncActions } from './session/syncActions.ts';

export interface AppState
  extends AppData,
    LoadActions,
    SettingsActions,
    SubjectActions,
    GradeActions,
    TaskActions,
    FriendActions,
    FriendTaskActions,
    SharedHomeworkActions,
    UndoActions,
    SchoolYearActions,
    SchoolMoveActions,
    LessonActions,
    TimetableActions,
    WeekRotationActions,
    AbsenceActions,
    NoteActions,
    FocusActions,
    PhotoActions,
    DeckActions,
    DeckShareActions,
    SyncActions,
    AccountActions {}

const INITIAL_DATA: AppData = {
  loaded: false,
  loadFailed: false,
  isStorageFull: false,
  settings: null,
  subjects: [],
  grades: [],
  allYearGrades: [],
  tasks: [],
  lessons: [],
  schoolYears: [],
  schoolPeriods: [],
  activeSchoolYearId: null,
  viewedSchoolYearId: null,
  activeSchoolPeriodId: null,
  schoolFinished: false,
  unmovedPeriodId: null,
  activeTerm: 1,
  presentTerm: 1,
  authUser: null,
  loginKnown: false,
  accountQuestion: null,
  syncStatus: 'idle',
  lastSyncedAt: null,
  hasRefusedRecords: false,
  liveSync: 'off',
  focusSessions: [],
  allFocusSessions: [],
  absences: [],
  lessonChanges: [],
  subjectNotes: [],
  deckFolders: [],
  decks: [],
  cardTopics: [],
  flashcards: [],
  undoHistory: [],
  incomingDeckShares: [],
  friendTasks: [],
  friendTasksLoading: false,
  dismissedFriendTaskIds: new Set(),
  myKlasseId: null,
  myKlasseName: null,
  hasJoinedGroup: true,
  classSubjectNames: [],
  myProfile: null,
  friends: [],
  incomingRequests: [],
  outgoingRequests: [],
  friendsLoading: false,
  friendsFailed: false,
};

/** Everything that the screens show, and the actions that change it. */
export const useAppStore = create<AppState>()((set, get) => ({
  ...INITIAL_DATA,
  ...createLoadActions(set, get),
  ...createSettingsActions(set, get),
  ...createSubjectActions(set, get),
  ...createGradeActions(set, get),
  ...createTaskActions(set, get),
  ...createFriendActions(set, get, createDeckShareActions(set, get)),
  ...createFriendTaskActions(set, get, createTaskActions(set, get)),
  ...createSharedHomeworkActions(set, get),
  ...createUndoActions(set, get),
  ...createSchoolYearActions(set, get),
  ...createSchoolMoveActions(set, get),
  ...createLessonActions(set, get),
  ...createTimetableActions(set, get),
  ...createWeekRotationActions(set, get),
  ...createAbsenceActions(set, get),
  ...createNoteActions(set, get),
  ...createFocusActions(set, get),
  ...createPhotoActions(set, get),
  ...createDeckActions(set, get),
  ...createDeckShareActions(set, get),
  ...createSyncActions(set, get),
  ...createAccountActions(set, get),
}));

useAppStore.subscribe(followState);
