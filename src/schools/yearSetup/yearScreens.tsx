import type { FunctionComponent } from 'react';
import { FachrichtungStep } from './steps/FachrichtungStep.tsx';
import { GradeStep } from './steps/GradeStep.tsx';
import { GradingStep } from './steps/GradingStep.tsx';
import { GroupsStep } from './steps/GroupsStep.tsx';
import { LookStep } from './steps/LookStep.tsx';
import { RegionStep } from './steps/RegionStep.tsx';
import { SchoolStep } from './steps/SchoolStep.tsx';
import { SchoolTypeStep } from './steps/SchoolTypeStep.tsx';
import { SubjectsHowStep } from './steps/SubjectsHowStep.tsx';
import { SubjectsStep } from './steps/SubjectsStep.tsx';
import type { YearSetup, YearStep } from './yearSteps.ts';

export const YEAR_SCREENS: Record<YearStep, FunctionComponent<YearSetup>> = {
  school: SchoolStep,
  region: RegionStep,
  schoolType: SchoolTypeStep,
  grade: GradeStep,
  fachrichtung: FachrichtungStep,
  klasse: GroupsStep,
  grading: GradingStep,
  subjectsHow: SubjectsHowStep,
  subjects: SubjectsStep,
  look: LookStep,
};
