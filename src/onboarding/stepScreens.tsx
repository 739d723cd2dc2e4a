import type { ReactElement } from 'react';
import { gradeLevelShortLabel, SCHOOL_TYPES } from '#/data/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import {
  gradeOf,
  isUpperSchool,
  withOwnSubject,
  withoutSubject,
  withSubjectToggled,
} from './answers.ts';
import { lookDisplayName } from './lookDisplayName.ts';
import type { BuiltStep } from './onboardingSteps.ts';
import { GradingStep } from './steps/GradingStep.tsx';
import { SubjectsStep } from './steps/SubjectsStep.tsx';
import { SummaryStep } from './steps/SummaryStep.tsx';
import type { Wizard } from './useOnboardingWizard.ts';

/** Gives the screen of each step what it shows, and takes its answers. */
export const STEP_SCREENS: { [Step in BuiltStep]?: (wizard: Wizard) => ReactElement } = {
  grading: ({ answers, change, next }) => (
    <GradingStep
      system={answers.system}
      schoolType={answers.schoolType}
      region={answers.region}
      grade={gradeOf(answers)}
      onSystem={(system) => change((current) => ({ ...current, system }))}
      next={next}
    />
  ),
  subjects: ({ answers, change, next }) => (
    <SubjectsStep
      subjects={answers.subjects}
      system={answers.system}
      lessonCount={answers.lessons.length}
      schoolType={answers.schoolType}
      fachrichtung={answers.fachrichtung}
      toggle={(subject) => change((current) => withSubjectToggled(current, subject))}
      removeSubject={(name) => change((current) => withoutSubject(current, name))}
      addCustom={(name) => change((current) => withOwnSubject(current, name))}
      next={next}
    />
  ),
  done: ({ answers, finish }) => <Summary answers={answers} finish={finish} />,
};

function Summary({ answers, finish }: Pick<Wizard, 'answers' | 'finish'>) {
  const email = useAppStore((state) => state.authUser?.email);
  const { schoolMode, schoolType } = answers;
  const grade = gradeOf(answers);
  return (
    <SummaryStep
      name={answers.name}
      email={email}
      schoolName={answers.school}
      schoolTypeLabel={schoolType ? SCHOOL_TYPES[schoolType] : ''}
      gradeLabel={grade === null ? '' : gradeLevelShortLabel(grade, schoolType)}
      classLetter={schoolMode === 'class' ? answers.classLetter : null}
      courseCount={schoolMode === 'upper' ? answers.courseIds.length : 0}
      subjectCount={answers.subjects.length}
      lessonCount={answers.lessons.length}
      lookName={lookDisplayName(answers)}
      isOber={isUpperSchool(answers)}
      onFinish={finish.run}
      finishing={finish.busy}
      error={finish.error}
    />
  );
}
