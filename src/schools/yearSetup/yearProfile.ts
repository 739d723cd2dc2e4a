import type { GradingProfile } from '#/data/model/records.ts';
import { isAnswer } from '#/data/subjects/gradingProfiles.ts';
import { sharedProfile, usualWeights } from '#/data/subjects/usualWeights.ts';
import type { YearAnswers } from './yearAnswers.ts';

/**
 * How large marks count in the new year: as the pupil has chosen, now or last year while the same is
 * usual, else as is usual there. Null if last year's weights apply and differ between the subjects.
 */
export function yearProfile(answers: YearAnswers): GradingProfile | null {
  const { gradingProfile, lastYear } = answers;
  if (gradingProfile) return gradingProfile;
  const usual = usualWeights(answers);
  const comparable = lastYear?.subjects.filter(
    ({ system }) => usualWeights({ ...lastYear, system }) === usual,
  );
  const isChosen = comparable?.some((subject) => isAnswer(subject.gradingProfile));
  return comparable && isChosen ? sharedProfile(comparable, usual) : usual.profile;
}
