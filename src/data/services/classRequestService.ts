import { openBackend } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import type { SchoolType } from '../model/records.ts';
import { isBeruflichSchoolType } from '../model/schoolConstants.ts';
import { readClassNaming } from './classNameService.ts';
import { requireSignedIn } from './signedInService.ts';
import { notifySocial } from './socialNotifyService.ts';

/** A pupil's request to join a class. */
export interface ClassJoinRequest {
  id: string;
  groupId: string;
  userId: string;
  displayName: string;
  createdAt: number;
}

/** Asks the members of a class to accept the pupil; returns the id of the request. */
export async function requestClassAccess(
  schoolId: string,
  gradeLevel: number,
  letter: string,
  schoolType: SchoolType | null | undefined,
): Promise<string> {
  const { backend } = await requireSignedIn();
  const { data: requestId, error } = await backend.rpc('request_class_access', {
    p_school_id: schoolId,
    p_grade_level: gradeLevel,
    p_letter: letter,
    p_school_type: schoolType && isBeruflichSchoolType(schoolType) ? schoolType : null,
  });
  if (error) throw new Error(backendFailureText(error));
  notifySocial({ type: 'class_join_request', requestId });
  return requestId;
}

/** The name of the class that has yet to answer the pupil's request; null also after an error. */
export async function fetchMyClassRequest(schoolPeriodId: string): Promise<string | null> {
  const backend = await openBackend();
  const answer = await backend?.rpc('my_class_request', { p_school_period_id: schoolPeriodId });
  if (answer?.error) console.warn('fetchMyClassRequest error:', answer.error.message);
  return answer?.data ? (await readClassNaming())(answer.data) : null;
}

/** The unanswered requests to join a class, oldest first, except those that the pupil ignored. */
export async function fetchClassJoinRequests(groupId: string): Promise<ClassJoinRequest[]> {
  const backend = await openBackend();
  if (!backend) return [];

  const { data, error } = await backend.rpc('open_class_join_requests', { p_group_id: groupId });
  if (error) throw new Error(backendFailureText(error));
  return data.map((row) => ({
    id: row.id,
    groupId,
    userId: row.user_id,
    displayName: row.display_name,
    createdAt: Date.parse(row.created_at),
  }));
}

/** Accepts or declines the request on behalf of all members of the class. */
export async function decideClassJoin(requestId: string, approve: boolean): Promise<void> {
  const { backend } = await requireSignedIn();
  const { error } = await backend.rpc('decide_class_join', {
    p_request_id: requestId,
    p_approve: approve,
  });
  if (error) throw new Error(backendFailureText(error));
}

/** Hides the request from this pupil; the classmates still see it. */
export async function ignoreClassJoin(requestId: string): Promise<void> {
  const { backend } = await requireSignedIn();
  const { error } = await backend.rpc('ignore_class_join', { p_request_id: requestId });
  if (error) throw new Error(backendFailureText(error));
}
