import { useMemo } from 'react';
import { abiturHomeCard } from '#/abitur/dates/examDates.ts';
import { useOpenCourseStep } from '#/abitur/transition/useOpenCourseStep.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { derivedUpperTerm } from '#/data/calendar/upperTerms.ts';
import { type CourseHint, findCourseHint } from '#/data/homework/classCourses.ts';
import { useActiveSchoolPeriod, useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';
import { runsYearLate } from '#/data/years/lateUpperSchool.ts';
import { isSchoolRunning } from '#/data/years/runningSchool.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { defaultSchoolYearStart, schoolYearLabel, startYearOf } from '#/data/years/schoolYears.ts';
import { meetsMinimumAge } from '#/shell/consent/ageRules.ts';
import { isSubstitutionPlanAvailable } from '#/timetable/substitutions/substitutionStatus.ts';
import { useSubstitutionStatus } from '#/timetable/substitutions/useSubstitutionStatus.ts';
import type {
  AbiturPrompt,
  ClassPrompt,
  HomeEventInput,
  LateYearPrompt,
} from './homeEventTypes.ts';

const NO_SCHOOL_PROMPTS = {
  missingRegion: false,
  lateYear: null,
  classPrompt: null,
  courseHint: null,
  courseStep: null,
  dsbAvailable: null,
  abi: null,
};

/** What the pupil still has to set up or correct, and the countdown to the next Abitur exam. */
export function usePromptInputs(now: Date) {
  const isAtSchool = useAppStore(isSchoolRunning);
  const isRegionUnknown = useAppStore((state) => regionNeedsSubdivision(state.settings?.region));
  const missingBirthDate = useAppStore(
    (state) => isRealPupil(state) && !meetsMinimumAge(state.settings?.birthDate ?? '', now),
  );
  const lateYear = useLateYearPrompt();
  const classPrompt = useClassPrompt(now);
  const courseHint = useCourseHint();
  const courseStep = useOpenCourseStep();
  const dsbAvailable = useSubstitutionPrompt();
  const abi = useAbiturPrompt(now);
  return useMemo(() => {
    if (!isAtSchool) return { ...NO_SCHOOL_PROMPTS, missingBirthDate };
    return {
      missingRegion: isRegionUnknown,
      missingBirthDate,
      lateYear,
      classPrompt,
      courseHint,
      courseStep,
      dsbAvailable,
      abi,
    };
  }, [
    isAtSchool,
    isRegionUnknown,
    missingBirthDate,
    lateYear,
    classPrompt,
    courseHint,
    courseStep,
    dsbAvailable,
    abi,
  ]);
}

function isRealPupil({ settings }: AppState): boolean {
  return Boolean(settings?.onboarded && !settings.demo);
}

function useLateYearPrompt(): LateYearPrompt | null {
  const year = useActiveSchoolYear();
  return useMemo(() => {
    if (!year || !runsYearLate(year)) return null;
    const [shown, named] = year.oberstufeJahrgaenge ?? [12, 13];
    return { schoolYear: schoolYearLabel(startYearOf(year.startDate)), levels: { named, shown } };
  }, [year]);
}

function useClassPrompt(now: Date): ClassPrompt | null {
  const { groups } = useFeatureFlags();
  const year = useActiveSchoolYear();
  const period = useActiveSchoolPeriod();
  const requestedClass = useAppStore((state) => state.requestedClass);
  const isReturning = useAppStore((state) => state.formerLetter !== null);
  const isDue = useAppStore(
    (state) =>
      isRealPupil(state) &&
      state.authUser !== null &&
      (!state.hasJoinedGroup || state.requestedClass !== null) &&
      (state.settings?.classReminderSnoozedUntil ?? 0) <= now.getTime(),
  );

  return useMemo(() => {
    if (!groups || !isDue || !period) return null;
    const needsSchool = schoolIdForPeriod(period, year) === null;
    return { needsSchool, isOberstufe: year?.oberstufe === true, requestedClass, isReturning };
  }, [groups, isDue, period, year, requestedClass, isReturning]);
}

function useCourseHint(): CourseHint | null {
  const subjects = useAppStore((state) => state.subjects);
  const courses = useAppStore((state) => state.classCourses);
  const declinedIds = useAppStore((state) => state.settings?.declinedCourseIds);
  const isForFriends = useAppStore((state) => state.settings?.homeworkSharingMode === 'friends');
  return useMemo(() => {
    if (isForFriends) return null;
    const names = subjects.map(({ name }) => name);
    return findCourseHint(courses, names, declinedIds ?? []);
  }, [subjects, courses, declinedIds, isForFriends]);
}

function useSubstitutionPrompt(): HomeEventInput['dsbAvailable'] {
  const { status } = useSubstitutionStatus();
  const isDismissed = useAppStore((state) => state.settings?.dsbPromptDismissed);
  return useMemo(() => {
    if (!status || isDismissed || status.eingeschaltet) return null;
    return isSubstitutionPlanAvailable(status) ? { schoolName: status.schule.name ?? '' } : null;
  }, [status, isDismissed]);
}

function useAbiturPrompt(now: Date): AbiturPrompt | null {
  const year = useActiveSchoolYear();
  const subjects = useAppStore((state) => state.subjects);
  const subdivision = useAppStore((state) => state.settings?.region.subdivision);
  const holidays = useRegionHolidays();

  return useMemo(() => {
    const runningYear = startYearOf(defaultSchoolYearStart(now.getTime(), holidays));
    if (!year?.oberstufe || runningYear >= startYearOf(year.startDate) + 2) return null;
    const { startDate, abitur } = year;
    const card = abiturHomeCard({
      subjects,
      abitur,
      isOberstufe: true,
      derivedTerm: derivedUpperTerm({ subdivision, startDate, holidays, today: isoLocal(now) }),
      now: now.getTime(),
    });
    if (card?.kind !== 'countdown') return card && { mode: 'frage' };
    const { exam, daysUntil } = card;
    return {
      mode: 'countdown',
      subjectName: exam.subjectName,
      subjectColor: exam.color,
      daysUntil,
    };
  }, [year, subjects, subdivision, holidays, now]);
}
