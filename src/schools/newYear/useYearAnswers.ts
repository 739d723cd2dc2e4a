import { useEffect, useRef, useState } from 'react';
import type { SchoolYear } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { readRepeatedContent } from './repeatedYearService.ts';
import { useYearAvailability } from './useYearAvailability.ts';
import {
  firstYearAnswers,
  type RepeatVariant,
  type TransitionMode,
  withTransition,
  type YearChange,
} from './yearAnswers.ts';
import { readYearDraft, writeYearDraft } from './yearDraft.ts';

/** The wizard's answers, with those that arrive later: the start date and a repeated year's content. */
export function useYearAnswers(activeYear: SchoolYear | undefined) {
  const [answers, setAnswers] = useState(() => ({
    ...firstYearAnswers(activeYear, useAppStore.getState().settings ?? DEFAULT_SETTINGS),
    ...readYearDraft(activeYear?.id),
  }));
  useEffect(() => writeYearDraft(activeYear?.id, answers), [activeYear, answers]);
  const change: (change: YearChange) => void = setAnswers;
  const availability = useYearAvailability(answers.region, answers.targetStartYear, (startDate) =>
    change((current) => (current.isStartDateByHand ? current : { ...current, startDate })),
  );
  const choiceCount = useRef(0);

  async function chooseTransition(mode: TransitionMode, variant?: RepeatVariant) {
    const choice = ++choiceCount.current;
    change((current) => withTransition(current, activeYear, mode, variant));
    if (variant !== 'q2-only' || !activeYear) return;
    try {
      const content = await readRepeatedContent(activeYear.id);
      if (choice === choiceCount.current) change((current) => ({ ...current, ...content }));
    } catch (error) {
      console.warn('Vorjahresdaten konnten nicht vorgeladen werden:', error);
    }
  }

  return { answers, change, chooseTransition, ...availability };
}
