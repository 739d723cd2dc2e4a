import { expect, test } from 'vitest';
import type { GradingProfile, SchoolType } from '#/data/model/records.ts';
import { eachLarge, ratio } from '#/data/subjects/gradingProfiles.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import {
  NO_YEAR_ANSWERS,
  withGrade,
  withRegion,
  withSchoolType,
  type YearAnswers,
} from './yearAnswers.ts';
import { yearProfile } from './yearProfile.ts';

type Place = [subdivision: string, schoolType: SchoolType, gradeLevel: number];

function answersAt([subdivision, schoolType, gradeLevel]: Place): YearAnswers {
  const inState = withRegion(
    { ...NO_YEAR_ANSWERS, startYear: 2026 },
    { country: 'DE', subdivision },
  );
  return withGrade(withSchoolType(inState, schoolType), gradeLevel);
}

function lastYearAt(place: Place, profiles: GradingProfile[]): YearAnswers['lastYear'] {
  const { region, schoolType, system, lessons } = answersAt(place);
  const subjects = profiles.map(
    (gradingProfile, index): NewYearSubject => ({
      name: ['Deutsch', 'Englisch', 'Physik'][index],
      color: '#3b82f6',
      category: 'hauptfach',
      system,
      gradingProfile,
    }),
  );
  return { region, schoolType, subjects, lessons };
}

test.each<
  [rule: string, Place, last: [Place, ...profiles: GradingProfile[]] | null, GradingProfile | null]
>([
  ['the usual weights in the first setup', ['DE-HH', 'G', 8], null, ratio(40, 60)],
  [
    'last year’s weights',
    ['DE-HE', 'G', 8],
    [['DE-HE', 'G', 7], ratio(40, 60), ratio(40, 60)],
    ratio(40, 60),
  ],
  [
    'no single answer where last year’s subjects differ',
    ['DE-HE', 'G', 8],
    [['DE-HE', 'G', 7], ratio(40, 60), ratio(1, 1)],
    null,
  ],
  [
    'last year’s answer in spite of its exception',
    ['DE-BY', 'G', 9],
    [['DE-BY', 'G', 8], ratio(2, 1), ratio(2, 1), ratio(1, 1)],
    ratio(2, 1),
  ],
  [
    'the usual weights after a year in which nobody asked for them',
    ['DE-BY', 'G', 9],
    [['DE-BY', 'G', 8], { mode: 'all-equal' }, { mode: 'all-equal' }],
    ratio(2, 1),
  ],
  [
    'the usual weights of points after a year with marks',
    ['DE-BY', 'G', 12],
    [['DE-BY', 'G', 11], ratio(2, 1), ratio(2, 1)],
    ratio(1, 1),
  ],
  [
    'last year’s weights after a year with points',
    ['DE-HE', 'G', 12],
    [['DE-HE', 'G', 11], ratio(1, 2)],
    ratio(1, 2),
  ],
  [
    'the usual weights of another kind of school',
    ['DE-BY', 'G', 10],
    [['DE-BY', 'R', 9], eachLarge(2)],
    ratio(2, 1),
  ],
  [
    'the usual weights of another state',
    ['DE-TH', 'G', 8],
    [['DE-HE', 'G', 7], ratio(1, 1)],
    eachLarge(1),
  ],
])('the setup proposes %s', (_rule, place, last, profile) => {
  const lastYear = last ? lastYearAt(last[0], last.slice(1) as GradingProfile[]) : undefined;
  const answers = { ...answersAt(place), lastYear };
  expect(yearProfile(answers)).toEqual(profile);
  expect(yearProfile({ ...answers, gradingProfile: ratio(3, 1) })).toEqual(ratio(3, 1));
});
