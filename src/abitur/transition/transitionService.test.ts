import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { fetchMyGroupMembershipsForPeriod } from '#/data/services/groupService.ts';
import { COHORT, call, createPupils } from '../../../backend/testing/pupils.ts';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { keptSubjectNames, withCourseAction } from './courseDecisions.ts';
import { fetchCourseQuestions, finishUpperPeriodTransition } from './transitionService.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));
vi.mock('#/data/clients/backend.ts', () => ({ openBackend: async () => account.client }));

let backend: TestBackend;
beforeAll(async () => {
  backend = await startTestBackend();
}, 60_000);
afterAll(() => backend.close());

test('the courses of grade 12 are asked about once, then continued or replaced', async () => {
  const { anna, schoolId } = await createPupils(backend);
  account.client = anna.client;
  const p_periods = [12, 13].map((gradeLevel) => ({
    id: `p${gradeLevel}`,
    schoolYearId: 'upper',
    schoolId,
    kind: `upper-${gradeLevel}`,
    gradeLevel,
    cohort: COHORT,
  }));
  await call(anna, 'sync_school_periods', { p_periods });
  for (const [level, subject] of [
    [12, 'Mathematik'],
    [12, 'Kunst'],
    [13, 'Musik'],
  ]) {
    await call(anna, 'join_or_create_course_for_period', {
      p_school_period_id: `p${level}`,
      p_school_id: schoolId,
      p_name: '',
      p_subject_name: subject,
      p_grade_level: level,
      p_course_type: null,
      p_teacher_name: null,
      p_course_number: null,
    });
  }
  const request = {
    targetTerm: 3,
    fromPeriodId: 'p12',
    toPeriodId: 'p13',
    schoolId,
    cohort: COHORT,
    fromGrade: 12,
    toGrade: 13,
  } as const;

  const questions = await fetchCourseQuestions(request);
  expect(questions).toMatchObject({
    isManaged: false,
    targets: [{ subjectName: 'Musik', memberCount: 1 }],
  });
  const { decisions: asked = [], targets = [] } = questions ?? {};
  const decisions = asked.map((decision) =>
    decision.sourceSubject === 'Kunst'
      ? { ...withCourseAction(decision, 'choose-existing'), targetGroupId: targets[0].id }
      : decision,
  );
  await finishUpperPeriodTransition('request', request, decisions);
  // Repeated, as after a lost response: this changes nothing.
  await finishUpperPeriodTransition('request', request, decisions);

  const courses = await fetchMyGroupMembershipsForPeriod('p13');
  expect(courses.map(({ subjectName }) => subjectName).sort()).toEqual(['Mathematik', 'Musik']);
  expect(keptSubjectNames(decisions, targets).sort()).toEqual(['Mathematik', 'Musik']);
  expect(await fetchCourseQuestions(request)).toBeNull();
}, 60_000);
