import { createQueue } from '../../base/inOrder.ts';
import { readStored, removeStored, writeStored } from '../../device/deviceStorage.ts';
import { getState, setState } from '../core/state.ts';

/** Storage key for the id of a school period whose school is not yet the one in the settings. */
const UNSENT_KEY = 'pultino:unsent_school';

const queueMove = createQueue();
let lastMove: Promise<boolean> | undefined;

/** Copies the school in the settings to the school period, where classes and courses look for it. */
export const schoolMoveActions = {
  moveToChosenSchool,

  async repeatSchoolMove(): Promise<void> {
    const periodId = readStored(UNSENT_KEY);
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

/** Moves the account's active period to the school of the settings. */
async function moveToChosenSchool(): Promise<void> {
  const { authUser, activeSchoolPeriodId: periodId } = getState();
  if (!authUser || !periodId) return;
  writeStored(UNSENT_KEY, periodId);
  setState({ unmovedPeriodId: null });

  const moving = queueMove(move);
  lastMove = moving;
  const isMoved = await moving;
  // If there was a later call, only its result counts.
  if (moving !== lastMove) return;
  if (isMoved) removeStored(UNSENT_KEY);
  else setState({ unmovedPeriodId: periodId });
}
