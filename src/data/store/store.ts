import { create } from 'zustand';
import { watchSystemColorScheme } from '#/settings/appearance.ts';
import { createAbsenceActions } from './absenceActions.ts';
import { createAccountActions } from './accountActions.ts';
import { createDeckActions } from './deckActions.ts';
import { createDeckShareActions } from './deckShareActions.ts';
import { createFocusActions } from './focusActions.ts';
import { followState } from './followState.ts';
import { createGradeActions } from './gradeActions.ts';
import { createLessonActions } from './lessonActions.ts';
import { createLoadActions } from './load.ts';
import { createNoteActions } from './noteActions.ts';
import { createPhotoActions } from './photoActions.ts';
import { createSchoolYearActions } from './schoolYearActions.ts';
import { createSettingsActions } from './settingsActions.ts';
import { createSubjectActions } from './subjectActions.ts';
import { createSyncActions } from './syncActions.ts';
import { createTaskActions } from './taskActions.ts';
import type { AppData, AppState } from './types.ts';
import { createUndoActions } from './undoActions.ts';
import { createWeekRotationActions } from './weekRotationActions.ts';

const INITIAL_DATA: AppData = {
  loaded: false,
  loadFailed: false,
  settings: null,
  subjects: [],
  grades: [],
  allYearGrades: [],
  tasks: [],
  lessons: [],
  schoolYears: [],
  schoolPeriods: [],
  activeSchoolYearId: null,
  activeSchoolPeriodId: null,
  schoolFinished: false,
  activeTerm: 1,
  authUser: null,
  loginKnown: false,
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
};

/** Everything that the screens show, and the actions that change it. */
export const useAppStore = create<AppState>()((set, get) => ({
  ...INITIAL_DATA,
  ...createLoadActions(set, get),
  ...createSettingsActions(set, get),
  ...createSubjectActions(set, get),
  ...createGradeActions(set, get),
  ...createTaskActions(set, get),
  ...createUndoActions(set, get),
  ...createSchoolYearActions(set, get),
  ...createLessonActions(set, get),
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
watchSystemColorScheme(() => useAppStore.getState().settings);
