import { createQueue } from '../../base/inOrder.ts';
import { readStored, removeStored, writeStored } from '../../device/deviceStorage.ts';
import { getState, setState } from '../core/state.ts';

const UNMOVED_PERIOD_KEY = 'pultino:unsent_school';

const queueMove = createQueue();
let lastMove: Promise<boolean> | undefined;

/** Classes and courses use the active period's school. It has to be the school in the settings. */
export const schoolMoveActions = {
  moveToChosenSchool,

  async repeatSchoolMove(): Promise<void> {
    const periodId = readStored(UNMOVED_PERIOD_KEY);
    if (periodId && periodId === getState().activeSchoolPeriodId) await moveToChosenSchool();
  },
};

async function move(): Promise<boolean> {
  const { activeSchoolPeriodId, settings, changeSchoolForPeriod } = getState();
  const schoolId = settings?.mySchoolId ?? null;
  try {
    if (activeSchoolPeriodId) await changeSchoolForPeriod(activeSchoolPeriodId, schoolId);
    return true;
  } catch (error) {
    const problem = schoolId
      ? 'Schule konnte nicht für die aktive Schulperiode synchronisiert werden:'
      : 'Schule konnte nicht zurückgesetzt werden:';
    console.warn(problem, error);
    return false;
  }
}

async function moveToChosenSchool(): Promise<void> {
  const { authUser, activeSchoolPeriodId: periodId } = getState();
  if (!authUser || !periodId) return;
  writeStored(UNMOVED_PERIOD_KEY, periodId);
  setState({ unmovedPeriodId: null });

  const moving = queueMove(move);
  lastMove = moving;
  const isMoved = await moving;
  // If there was a later call, only its result counts.
  if (moving !== lastMove) return;
  if (isMoved) removeStored(UNMOVED_PERIOD_KEY);
  else setState({ unmovedPeriodId: periodId });
}
