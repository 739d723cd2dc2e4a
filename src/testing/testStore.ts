import { db } from '#/data/clients/database.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

export const TEST_YEAR: SchoolYear = {
  id: 'year',
  name: '2026/27',
  startDate: new Date(2026, 8, 1).getTime(),
  active: true,
  archived: false,
  cohort: '2026/27',
  schoolId: null,
  schoolType: null,
  region: null,
  createdAt: 1,
  updatedAt: 1,
};

/** Empties the database and loads a planner that has only a school year. */
export async function startWithYear(fields: Partial<SchoolYear> = {}): Promise<void> {
  await db.delete({ disableAutoOpen: false });
  await db.schoolYears.add({ ...TEST_YEAR, ...fields });
  await restart();
}

/** Closes the app and opens it again: only what was stored is still there. */
export async function restart(): Promise<void> {
  useAppStore.setState(useAppStore.getInitialState(), true);
  await useAppStore.getState().load();
}

/** Signs in somebody who is old enough for the AI and has agreed to it. */
export async function signInForAi(): Promise<void> {
  await useAppStore.getState().setSettings({ aiConsentAccepted: true, birthDate: '2000-01-01' });
  useAppStore.setState({ authUser: { id: 'pupil' } });
}
