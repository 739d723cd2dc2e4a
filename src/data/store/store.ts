import type { StoreApi, UseBoundStore } from 'zustand';
import { absenceActions } from './actions/absenceActions.ts';
import { deckActions } from './actions/deckActions.ts';
import { deckShareActions } from './actions/deckShareActions.ts';
import { focusActions } from './actions/focusActions.ts';
import { friendActions } from './actions/friendActions.ts';
import { gradeActions } from './actions/gradeActions.ts';
import { lessonActions } from './actions/lessonActions.ts';
import { noteActions } from './actions/noteActions.ts';
import { photoActions } from './actions/photoActions.ts';
import { receivedHomeworkActions } from './actions/receivedHomeworkActions.ts';
import { schoolMoveActions } from './actions/schoolMoveActions.ts';
import { schoolSelectionActions } from './actions/schoolSelectionActions.ts';
import { schoolYearActions } from './actions/schoolYearActions.ts';
import { settingsActions } from './actions/settingsActions.ts';
import { sharedHomeworkActions } from './actions/sharedHomeworkActions.ts';
import { subjectActions } from './actions/subjectActions.ts';
import { taskActions } from './actions/taskActions.ts';
import { timetableActions } from './actions/timetableActions.ts';
import { undoActions } from './actions/undoActions.ts';
import { weekRotationActions } from './actions/weekRotationActions.ts';
import { appStore } from './core/state.ts';
import type { AppData, SharedActions } from './core/types.ts';
import { accountActions } from './session/accountActions.ts';
import { followState } from './session/followState.ts';
import { loadActions } from './session/load.ts';
import { syncActions } from './session/syncActions.ts';

const ACTIONS = {
  ...loadActions,
  ...settingsActions,
  ...subjectActions,
  ...gradeActions,
  ...taskActions,
  ...friendActions,
  ...receivedHomeworkActions,
  ...sharedHomeworkActions,
  ...undoActions,
  ...schoolSelectionActions,
  ...schoolYearActions,
  ...schoolMoveActions,
  ...lessonActions,
  ...timetableActions,
  ...weekRotationActions,
  ...absenceActions,
  ...noteActions,
  ...focusActions,
  ...photoActions,
  ...deckActions,
  ...deckShareActions,
  ...syncActions,
  ...accountActions,
} satisfies SharedActions;

export type AppState = AppData & typeof ACTIONS;

/** Everything that the screens show, and the actions that change it. */
export const useAppStore = appStore as UseBoundStore<StoreApi<AppState>>;

// Added to the initial state, so that the actions are still there after a test resets the store.
Object.assign(useAppStore.getInitialState(), ACTIONS);
useAppStore.subscribe(followState);
