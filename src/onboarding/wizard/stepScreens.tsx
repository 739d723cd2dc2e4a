import { type ReactElement, Suspense, useState } from 'react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { gradeLevelShortLabel, SCHOOL_TYPES } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sharedTimetableDraft, withTimetableDraft } from '#/data/timetable/timetableDraft.ts';
import { DARK_SCHEME_QUERY } from '#/shell/appearance/appearance.ts';
import { ageFromBirthDate } from '#/shell/consent/ageRules.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import {
  gradeOf,
  isUpperSchool,
  withAbiturYear,
  withClassLetter,
  withCourses,
  withCourseToggled,
  withGrade,
  withOwnSubject,
  withoutSchool,
  withoutSubject,
  withRegion,
  withSchool,
  withSchoolOpen,
  withSchoolType,
  withSubjectToggled,
  withSystem,
} from '../answers/answers.ts';
import { lookDisplayName } from '../answers/lookDisplayName.ts';
import type { OnboardingStep } from '../answers/onboardingSteps.ts';
import { AccountStep } from '../steps/AccountStep.tsx';
import { BirthdayStep } from '../steps/BirthdayStep.tsx';
import { ClassStep } from '../steps/ClassStep.tsx';
import { CoursesStep } from '../steps/CoursesStep.tsx';
import { FachrichtungStep } from '../steps/FachrichtungStep.tsx';
import { FriendsConsentNotice } from '../steps/FriendsConsentNotice.tsx';
import { GradeStep } from '../steps/GradeStep.tsx';
import { GradingStep } from '../steps/GradingStep.tsx';
import { LookStep } from '../steps/LookStep.tsx';
import { ModeStep } from '../steps/ModeStep.tsx';
import { NameStep } from '../steps/NameStep.tsx';
import { NotifyStep } from '../steps/NotifyStep.tsx';
import { RegionStep } from '../steps/RegionStep.tsx';
import { SchoolStep } from '../steps/SchoolStep.tsx';
import { SchoolTypeStep } from '../steps/SchoolTypeStep.tsx';
import { SubjectsHowStep } from '../steps/SubjectsHowStep.tsx';
import { SubjectsStep } from '../steps/SubjectsStep.tsx';
import { SummaryStep } from '../steps/SummaryStep.tsx';
import type { Wizard } from './useOnboardingWizard.ts';

const TimetablePhotoStep = lazyPart(
  async () => (await import('../steps/TimetablePhotoStep.tsx')).TimetablePhotoStep,
);
const FriendTimetableStep = lazyPart(
  async () => (await import('../steps/FriendTimetableStep.tsx')).FriendTimetableStep,
);
const FriendsStep = lazyPart(async () => (await import('../steps/FriendsStep.tsx')).FriendsStep);

/** Gives the screen of each step what it shows, and takes its answers. */
export const STEP_SCREENS: Record<OnboardingStep, (wizard: Wizard) => ReactElement> = {
  account: ({ answers, preferLogin, mode, setMode, accountReady, saveDraft, skipAccount }) => (
    <AccountStep
      name={answers.name}
      preferLogin={preferLogin}
      mode={mode}
      setMode={setMode}
      onReady={accountReady}
      onBeforeRedirect={saveDraft}
      onSkip={skipAccount}
    />
  ),
  name: ({ answers, change, next }) => (
    <NameStep
      name={answers.name}
      setName={(name) => change((current) => ({ ...current, name }))}
      avatar={answers.avatar}
      setAvatar={(avatar) => change((current) => ({ ...current, avatar }))}
      next={next}
    />
  ),
  birthday: ({ answers, change, next }) => (
    <BirthdayStep
      birthDate={answers.birthDate}
      setBirthDate={(birthDate) => change((current) => ({ ...current, birthDate }))}
      next={next}
    />
  ),
  school: ({ answers, change, next }) => (
    <SchoolStep
      schoolId={answers.schoolId}
      schoolName={answers.school}
      noSchool={answers.schoolMode === 'none'}
      region={answers.region}
      onPick={(school) => change((current) => withSchool(current, school))}
      onClear={() => change(withSchoolOpen)}
      onNoSchool={() => {
        change(withoutSchool);
        next();
      }}
      next={next}
    />
  ),
  region: ({ answers, change, next }) => (
    <RegionStep
      region={answers.region}
      onRegion={(region) => change((current) => withRegion(current, region))}
      lockedCountry={answers.schoolId !== ''}
      next={next}
    />
  ),
  schoolType: ({ answers, change, next }) => (
    <SchoolTypeStep
      value={answers.schoolType}
      region={answers.region}
      onPick={(type) => change((current) => withSchoolType(current, type))}
      next={next}
    />
  ),
  grade: ({ answers, change, next }) => (
    <GradeStep
      grade={gradeOf(answers)}
      schoolType={answers.schoolType}
      region={answers.region}
      oberG8={answers.oberG8}
      onGrade={(level) => change((current) => withGrade(current, level))}
      onAbiturYear={(g8) => change((current) => withAbiturYear(current, g8))}
      next={next}
    />
  ),
  fachrichtung: ({ answers, change, next }) => (
    <FachrichtungStep
      value={answers.fachrichtung}
      onChange={(fachrichtung) => change((current) => ({ ...current, fachrichtung }))}
      next={next}
    />
  ),
  klasse: (wizard) => <ClassOrCourses {...wizard} />,
  grading: ({ answers, change, next }) => (
    <GradingStep
      system={answers.system}
      schoolType={answers.schoolType}
      region={answers.region}
      grade={gradeOf(answers)}
      onSystem={(system) => change((current) => withSystem(current, system))}
      next={next}
    />
  ),
  subjectsHow: (wizard) => <SubjectsHow {...wizard} />,
  subjects: ({ answers, change, next }) => (
    <SubjectsStep
      subjects={answers.subjects}
      system={answers.system}
      lessonCount={answers.lessons.length}
      schoolType={answers.schoolType}
      fachrichtung={answers.fachrichtung}
      toggle={(subject, color) => change((current) => withSubjectToggled(current, subject, color))}
      removeSubject={(name) => change((current) => withoutSubject(current, name))}
      addCustom={(name) => change((current) => withOwnSubject(current, name))}
      next={next}
    />
  ),
  friends: (wizard) => <Friends {...wizard} />,
  notify: ({ answers, change, next }) => (
    <NotifyStep
      notifications={answers.notifications}
      setNotifications={(edit) =>
        change((current) => ({ ...current, notifications: edit(current.notifications) }))
      }
      next={next}
    />
  ),
  look: (wizard) => <Look {...wizard} />,
  mode: ({ answers, change, next }) => (
    <ModeStep
      value={answers.themeMode}
      onChange={(themeMode) => change((current) => ({ ...current, themeMode }))}
      next={next}
    />
  ),
  done: ({ answers, finish }) => <Summary answers={answers} finish={finish} />,
};

function ClassOrCourses({ answers, change, next }: Wizard) {
  if (isUpperSchool(answers)) {
    return (
      <CoursesStep
        schoolId={answers.schoolId}
        grade={gradeOf(answers)}
        courseIds={answers.courseIds}
        onToggle={(course) => change((current) => withCourseToggled(current, course))}
        next={() => {
          change((current) => withCourses(current, current.courseIds));
          next();
        }}
      />
    );
  }
  return (
    <ClassStep
      grade={gradeOf(answers)}
      schoolType={answers.schoolType}
      mode={answers.schoolMode}
      classLetter={answers.classLetter}
      onLetter={(letter) => change((current) => withClassLetter(current, letter))}
      next={next}
    />
  );
}

function SubjectsHow({ answers, mode, setMode, change, next }: Wizard) {
  const onBack = () => setMode('choice');
  function takeOver(add: Parameters<Wizard['change']>[0]) {
    change(add);
    next();
  }

  return (
    <Suspense>
      {mode === 'choice' && (
        <SubjectsHowStep
          subjectCount={answers.subjects.length}
          lessonCount={answers.lessons.length}
          setWay={setMode}
          next={next}
        />
      )}
      {mode === 'photo' && (
        <TimetablePhotoStep
          subjects={answers.subjects}
          name={answers.name}
          birthDate={answers.birthDate}
          onBack={onBack}
          onDone={(rows) =>
            takeOver((current) => withTimetableDraft(current, { rows }, current.system))
          }
        />
      )}
      {mode === 'friend' && (
        <FriendTimetableStep
          onBack={onBack}
          onDone={(payload, ids) =>
            takeOver((current) =>
              withTimetableDraft(current, sharedTimetableDraft(payload, ids), current.system),
            )
          }
        />
      )}
    </Suspense>
  );
}

function Friends({ answers, next }: Wizard) {
  const { name, avatar, birthDate } = answers;
  const { parentConsent } = useFeatureFlags();
  // The parents may have agreed while the timetable was read.
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const isUnder16 = (ageFromBirthDate(birthDate) ?? 99) < 16;
  if (parentConsent && isUnder16 && !consent?.allowed) return <FriendsConsentNotice next={next} />;
  return (
    <Suspense>
      <FriendsStep name={name} avatar={avatar} birthDate={birthDate} next={next} />
    </Suspense>
  );
}

function Look({ answers, change, next }: Wizard) {
  const isDeviceDark = useMediaQuery(DARK_SCHEME_QUERY);
  const { themeMode, subjects } = answers;
  return (
    <LookStep
      look={answers}
      dark={themeMode === 'auto' ? isDeviceDark : themeMode === 'dark'}
      subjects={subjects}
      onChange={(patch) => change((current) => ({ ...current, ...patch }))}
      next={next}
    />
  );
}

function Summary({ answers, finish }: Pick<Wizard, 'answers' | 'finish'>) {
  const email = useAppStore((state) => state.authUser?.email);
  // As it was before the finish, which brings a year of its own.
  const [hasEarlierYear] = useState(() => useAppStore.getState().schoolYears.length > 0);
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
      hasEarlierYear={hasEarlierYear}
      onFinish={finish.run}
      finishing={finish.busy}
      error={finish.error}
    />
  );
}
