import { now } from '#/data/base/clock.ts';
import { summerHolidaysOfYear } from '#/data/calendar/schoolDays.ts';
import { isConnectionFailure } from '#/data/clients/connectionFailure.ts';
import { withJoinPosition } from '#/data/services/groupJoinService.ts';
import { fetchHolidaysForYear } from '#/data/services/holidayService.ts';
import { finishGeneralOnboarding } from '#/data/services/schoolPeriodService.ts';
import { applyNewSchoolYearLocally } from '#/data/services/schoolYearService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import type { BuiltSchoolYear, GroupSelection } from '#/data/years/newSchoolYear.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';
import type { OnboardingAnswers } from './answers.ts';
import { buildOnboardingYear, isYearKnown, onboardingGroups } from './onboardingYear.ts';

/** A year as it is sent: trying again with the same answers sends the very same. */
export interface OnboardingYearMemo {
  /** Everything that the year was built from. */
  signature: string;
  prepared: BuiltSchoolYear;
  groups: GroupSelection;
}

const NOT_ENOUGH = 'Wähle zuerst dein Bundesland und deine Jahrgangsstufe aus.';
const CONNECTION_LOST =
  'Die Verbindung ist abgebrochen. Es wurde nichts halb fertig gespeichert. Prüfe deine Verbindung und versuche es erneut.';
const NOT_SAVED = 'Die Einrichtung konnte nicht vollständig gespeichert werden.';

export async function prepareOnboardingYear(
  answers: OnboardingAnswers,
  { authUser, settings, schoolYears }: Pick<AppData, 'authUser' | 'settings' | 'schoolYears'>,
  earlier: OnboardingYearMemo | null,
): Promise<OnboardingYearMemo> {
  if (!isYearKnown(answers)) throw new Error(NOT_ENOUGH);

  const time = now();
  const startYear = startYearOf(defaultSchoolYearStart(time));
  const holidays = authUser ? await fetchHolidaysForYear(answers.region, startYear) : [];
  const releaseDate = summerHolidaysOfYear(holidays, startYear)?.startDate;
  const signature = JSON.stringify([answers, startYear, releaseDate]);
  if (earlier?.signature === signature) return earlier;

  const prepared = buildOnboardingYear(answers, schoolYears, settings, releaseDate, time);
  const groups = onboardingGroups(answers);
  return { signature, prepared, groups: authUser ? await withJoinPosition(groups) : groups };
}

/** With an account, the backend goes first: nothing is stored here before it has everything. */
export async function storeOnboardingYear(
  { prepared, groups }: OnboardingYearMemo,
  isSignedIn: boolean,
): Promise<void> {
  if (isSignedIn) await finishGeneralOnboarding(prepared, groups);
  await applyNewSchoolYearLocally(prepared);
}

/** What to tell the pupil when the setup could not be saved. */
export function finishFailureText(cause: unknown): string {
  const message = cause instanceof Error ? cause.message : String(cause ?? '');
  if (isConnectionFailure(message)) return CONNECTION_LOST;
  return message || NOT_SAVED;
}
