import { openBackend } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import {
  fetchAllGroupsForPeriod,
  fetchMyGroupMembershipsForPeriod,
  fetchSchoolSettings,
  type Group,
} from '#/data/services/groupService.ts';
import { NO_BACKEND_MESSAGE } from '#/data/services/signedInService.ts';
import {
  type CourseDecision,
  courseDecisionPayload,
  initialCourseDecision,
} from './courseDecisions.ts';
import type { TransitionRequest } from './transitionRequest.ts';

export type PeriodPair = Pick<TransitionRequest, 'fromPeriodId' | 'toPeriodId'>;

export interface CourseQuestions {
  /** One for each course that the pupil had in the first year of the upper school. */
  decisions: CourseDecision[];
  /** The courses of the new grade level, and those without a level. */
  targets: Group[];
  /** Only the school creates courses of the new grade level, not the pupils. */
  isManaged: boolean;
}

/** Null when there is nothing to ask: the transition is done, or the pupil has no course. */
export async function fetchCourseQuestions(
  request: TransitionRequest,
): Promise<CourseQuestions | null> {
  if (await fetchUpperPeriodTransitionCompleted(request)) return null;

  const { fromPeriodId, toPeriodId, schoolId, cohort, toGrade } = request;
  const [memberships, groups, school] = await Promise.all([
    fetchMyGroupMembershipsForPeriod(fromPeriodId),
    fetchAllGroupsForPeriod(schoolId, toPeriodId, cohort),
    fetchSchoolSettings(schoolId),
  ]);
  const courses = memberships.filter(({ kind }) => kind === 'kurs');
  if (courses.length === 0) return null;
  return {
    decisions: courses.map(initialCourseDecision),
    targets: groups.filter(
      ({ kind, gradeLevel }) => kind === 'kurs' && (gradeLevel ?? toGrade) === toGrade,
    ),
    isManaged: school?.managedCourseGradeLevels.includes(toGrade) ?? false,
  };
}

/** May be repeated: after a success, another call for the same periods changes nothing. */
export async function finishUpperPeriodTransition(
  requestId: string,
  { fromPeriodId, toPeriodId }: PeriodPair,
  decisions: CourseDecision[],
): Promise<void> {
  const backend = await openBackend();
  if (!backend) throw new Error(NO_BACKEND_MESSAGE);

  const { error } = await backend.rpc('finish_upper_period_transition', {
    p_request_id: requestId,
    p_from_period_id: fromPeriodId,
    p_to_period_id: toPeriodId,
    p_decisions: decisions.map(courseDecisionPayload),
  });
  if (error) throw new Error(backendFailureText(error));
}

async function fetchUpperPeriodTransitionCompleted(pair: PeriodPair): Promise<boolean> {
  const backend = await openBackend();
  if (!backend) return false;

  const { data, error } = await backend.rpc('upper_period_transition_completed', {
    p_from_period_id: pair.fromPeriodId,
    p_to_period_id: pair.toPeriodId,
  });
  if (error)
    throw new Error(
      `Der bisherige Oberstufenwechsel konnte nicht geprüft werden: ${backendFailureText(error)}`,
    );
  return data === true;
}
