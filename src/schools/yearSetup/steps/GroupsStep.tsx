import { useLevelCourses } from '../../courses/useLevelCourses.ts';
import { isUpperSchool } from '../yearAnswers.ts';
import { cohortOf } from '../yearInput.ts';
import type { YearSetup } from '../yearSteps.ts';
import { ClassStep } from './ClassStep.tsx';
import { CoursesStep } from './CoursesStep.tsx';

/** Asks for the class and then for the courses; in the upper school, only for the courses. */
export function GroupsStep(setup: YearSetup) {
  const asksCourses = isUpperSchool(setup.answers) || setup.mode === 'courses';
  return asksCourses ? <CoursesStep {...setup} /> : <ClassBeforeCourses {...setup} />;
}

/** Below the upper school, few schools have courses: without any, the class is the last question. */
function ClassBeforeCourses(setup: YearSetup) {
  const { answers, setMode, next } = setup;
  const { courses } = useLevelCourses(answers.schoolId, cohortOf(answers), answers.gradeLevel);
  return <ClassStep {...setup} next={courses?.length ? () => setMode('courses') : next} />;
}
