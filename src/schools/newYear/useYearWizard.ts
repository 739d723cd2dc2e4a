import { useEffect, useRef, useState } from 'react';
import { dayKeyToMs } from '#/data/base/dates.ts';
import { newId } from '#/data/base/newId.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';
import { withSystem } from '../yearSetup/yearAnswers.ts';
import { groupsOf, yearContentOf } from '../yearSetup/yearInput.ts';
import { readLastYear } from './lastYearService.ts';
import {
  firstNewYearAnswers,
  type NewYearAnswers,
  type RepeatVariant,
  storedStartDate,
  type TransitionMode,
  withoutReplacedLessons,
  withProposedClass,
  withTransition,
} from './newYearAnswers.ts';
import {
  goBack,
  goForward,
  openMode,
  openProposal,
  openSchool,
  openWizard,
  stepsOf,
} from './newYearSteps.ts';
import { useOwnSchoolYear } from './useOwnSchoolYear.ts';
import { useSchoolSituation } from './useSchoolSituation.ts';
import { useYearAvailability } from './useYearAvailability.ts';
import { useYearSaving, type YearRequest, type YearSavingOptions } from './useYearSaving.ts';
import { readYearDraft, writeYearDraft } from './yearDraft.ts';

/** What the wizard passes to its steps, including those shared with the setup. */
export type YearWizard = ReturnType<typeof useYearWizard>;

export function useYearWizard(options: YearSavingOptions & { saving: boolean }) {
  // The active year when the wizard opened, because finishing the wizard activates another one.
  const [activeYear] = useState(useOwnSchoolYear());
  const settings = useAppStore((store) => store.settings) ?? DEFAULT_SETTINGS;
  const { isSignedIn, schoolId, previousLetter } = useSchoolSituation();
  const schoolName = (settings.mySchoolId === schoolId && settings.school) || '';
  const pupil = { hasLastYear: activeYear !== undefined, isSignedIn };
  const { attempt, clearError, ...endings } = useYearSaving(options);

  const firstAnswers = () =>
    firstNewYearAnswers(activeYear, settings, schoolId ? { id: schoolId, name: schoolName } : null);
  const [proposal, setProposal] = useState(() => {
    // After the upper school, there is no next class.
    if (!options.isQuick || activeYear?.oberstufe) return null;
    return openProposal(withTransition(firstAnswers(), activeYear, 'promote'), pupil);
  });
  const [state, setState] = useState(
    () => proposal ?? openWizard({ ...firstAnswers(), ...readYearDraft(activeYear?.id) }),
  );
  useEffect(() => writeYearDraft(activeYear?.id, state.answers), [activeYear, state.answers]);
  const answers = withProposedClass(state.answers, previousLetter ?? null);
  const change = (change: (answers: NewYearAnswers) => NewYearAnswers) =>
    setState((current) => ({
      ...current,
      answers: withoutReplacedLessons(change(current.answers)),
    }));

  const { takeLastYear, isTaking } = useLastYear(activeYear, change);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only for the answers proposed at first
  useEffect(() => {
    if (proposal) void takeLastYear(null);
  }, []);
  const availability = useYearAvailability(answers.region, answers.startYear, (startDate) =>
    change((current) => (current.isStartDateByHand ? current : { ...current, startDate })),
  );
  function askAll() {
    setProposal(null);
    setState({ ...openWizard(firstAnswers()), direction: 'back' });
  }
  const [requestId] = useState(newId);
  const known = { requestId, releaseDate: availability.availability.releaseDate };
  const earlier = goBack(state, pupil);

  return {
    ...endings,
    ...availability,
    saving: options.saving,
    putOff: options.putOff,
    /** Whether a fact for the summary is still missing, such as the class. */
    isReading: availability.availabilityLoading || previousLetter === undefined || isTaking,
    activeYear,
    request: () => attempt ?? yearRequestOf(answers, known, isSignedIn),
    step: state.step,
    direction: state.direction,
    steps: stepsOf(answers, pupil),
    chooseMode(mode: TransitionMode, variant: RepeatVariant | null = null) {
      clearError();
      setState((current) => {
        const chosen = withTransition(current.answers, activeYear, mode, variant);
        return goForward({ ...current, answers: chosen }, pupil);
      });
      void takeLastYear(variant);
    },
    /** Goes to the first question, if the wizard has begun with the summary. */
    askAll: proposal && !attempt ? askAll : undefined,
    /** Absent on the first screen, and once saving was tried: that may have created the year. */
    back: earlier && !attempt ? () => setState(earlier) : undefined,

    answers,
    change,
    next: () => setState((current) => goForward(current, pupil)),
    mode: state.mode,
    setMode: (mode: string) => setState((current) => openMode(current, mode)),
    person: { name: settings.name ?? '', birthDate: settings.birthDate ?? '' },
    isSignedIn,
    formerSchool: answers.formerSchool,
    asksFinalYear: true,
    keepsResults: answers.repeatVariant === 'q2-only',
    askSchool: answers.asksSchool
      ? undefined
      : () => setState((current) => openSchool(current, pupil)),
  };
}

/**
 * Adds the subjects, lessons and grades that continue from last year. If the pupil chooses another
 * transition while they are still being read, only those for the new one are added.
 */
function useLastYear(
  lastYear: SchoolYear | undefined,
  change: (change: (answers: NewYearAnswers) => NewYearAnswers) => void,
) {
  const choiceCount = useRef(0);
  const [isTaking, setIsTaking] = useState(false);

  async function takeLastYear(variant: RepeatVariant | null) {
    const choice = ++choiceCount.current;
    if (!lastYear) return;
    setIsTaking(true);
    try {
      const content = await readLastYear(lastYear, variant);
      if (choice !== choiceCount.current) return;
      change((current) => {
        const { schoolType = null, region } = lastYear;
        const place = { region: region ?? current.region, schoolType };
        // Converts the content from the last year's grading system to the new one.
        return withSystem(
          { ...current, ...content, lastYear: { ...content, ...place } },
          current.system,
        );
      });
    } catch (error) {
      console.warn('Vorjahresdaten konnten nicht vorgeladen werden:', error);
    } finally {
      if (choice === choiceCount.current) setIsTaking(false);
    }
  }
  return { takeLastYear, isTaking };
}

function yearRequestOf(
  answers: NewYearAnswers,
  known: Pick<NewSchoolYearInput, 'requestId' | 'releaseDate'>,
  isSignedIn: boolean,
): YearRequest {
  const content = yearContentOf(answers);
  const name = answers.name.trim() || content.name;
  const storedDay = storedStartDate(answers);
  const startDate = new Date(dayKeyToMs(storedDay)).setHours(12);
  const changedToAt =
    storedDay === answers.startDate
      ? undefined
      : new Date(dayKeyToMs(answers.startDate)).setHours(12);
  const { sourceGrades, schoolId, school, formerSchool } = answers;
  const isOtherSchool = schoolId !== (formerSchool?.id ?? '');
  const settings = {
    ...content.settings,
    ...(isOtherSchool && { mySchoolId: schoolId || null, school: school || undefined }),
  };
  const lessons = answers.lessons.filter(({ isMoving }) => !isMoving);
  return {
    input: { ...content, ...known, name, startDate, changedToAt, sourceGrades, lessons, settings },
    groups: isSignedIn && schoolId ? groupsOf(answers) : undefined,
  };
}
