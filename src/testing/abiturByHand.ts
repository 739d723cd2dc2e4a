/** A pupil who has finished the upper school. */
export interface AbiturPupil {
  /** The points of the four half-years by subject; null where it was not taken. */
  courses: Record<string, (number | null)[]>;
  advanced: string[];
  /** In the order of the exams. */
  exams: string[];
  examPoints: number[];
  /** Of the paper that Bavaria has, up to 30. */
  paperPoints: number;
}

interface HandResult {
  isAdmitted: boolean;
  blockI: number;
  blockII: number;
  /** Null if the Abitur is not passed. */
  grade: number | null;
  /** How many results and deficits count. Equally good choices of half-years can differ in it. */
  counts: { results: number; deficits: number }[];
}

/** Half-years that have to count. */
interface Demand {
  subjects: string[];
  least: number;
  /** What the counted half-years of one subject contribute. */
  measure: (terms: number[]) => number;
}

/** The sums of one choice of half-years. */
interface Choice {
  results: number;
  weights: number;
  points: number;
  deficits: number;
  advancedDeficits: number;
  hasZero: boolean;
  /** How far each demand is met. */
  met: number[];
}

interface Ordinance {
  /** How many half-years count. */
  least: number;
  most: number;
  mostInSport: number;
  /** The points of the paper are added. */
  hasPaper?: boolean;
  doubled: (pupil: AbiturPupil) => string[];
  /** Of several lists, the first one that can be met is valid. */
  demands: (pupil: AbiturPupil) => Demand[][];
  isAdmitted: (choice: Choice, blockI: number, pupil: AbiturPupil) => boolean;
  examWeight: number;
  passesExams: (pupil: AbiturPupil) => boolean;
}

export const LANGUAGES = ['Englisch', 'Französisch', 'Latein', 'Spanisch'];
export const SCIENCES = ['Biologie', 'Chemie', 'Physik'];
export const LANGUAGES_AND_SCIENCES = [...LANGUAGES, ...SCIENCES, 'Informatik'];
export const RELIGION = ['Katholische Religionslehre', 'Evangelische Religionslehre', 'Ethik'];

/** So many half-years of these subjects. */
const halfYears = (least: number, ...subjects: string[]): Demand => ({
  subjects,
  least,
  measure: (terms) => terms.length,
});
/** So many of these subjects, each with at least `count` half-years. */
const subjectsWith = (count: number, least: number, subjects: string[]): Demand => ({
  subjects,
  least,
  measure: (terms) => (terms.length >= count ? 1 : 0),
});
/** So many of these subjects, each with the last two half-years. */
const subjectsWithLastTwo = (least: number, subjects: string[]): Demand => ({
  subjects,
  least,
  measure: (terms) => (terms.includes(3) && terms.includes(4) ? 1 : 0),
});

const COMMON = [
  halfYears(4, 'Deutsch'),
  halfYears(4, 'Mathematik'),
  subjectsWith(4, 1, LANGUAGES),
  subjectsWith(4, 1, SCIENCES),
];

const BAVARIAN_POLITICS = [
  'Politik und Gesellschaft (PuG)',
  'Geographie',
  'Wirtschaft und Recht (WR)',
];
const BAVARIAN_FIELDS = [
  ['Deutsch', 'Kunst', 'Musik', ...LANGUAGES],
  ['Geschichte', ...BAVARIAN_POLITICS, ...RELIGION],
  ['Mathematik', 'Informatik', ...SCIENCES],
];

const ORDINANCES = {
  // GSO §§ 44, 53 and 54 and Anlage 10. The paper stands for two of the 40 half-years.
  'DE-BY': {
    least: 38,
    most: 38,
    mostInSport: 3,
    hasPaper: true,
    doubled: () => [],
    demands: ({ courses }) => {
      const common = [
        ...COMMON,
        halfYears(2, 'W-Seminar'),
        halfYears(3, 'Geschichte'),
        subjectsWith(3, 1, BAVARIAN_POLITICS),
        subjectsWith(1, 2, BAVARIAN_POLITICS),
        halfYears(3, 'Kunst', 'Musik'),
      ];
      const more = LANGUAGES_AND_SCIENCES.filter(
        (subject) => subject in courses && takenTerms(courses[subject]).length > 2,
      );
      const religion = halfYears(3, ...RELIGION);
      return [
        [...common, religion, subjectsWith(3, 3, more)],
        // With sport as the advanced course, 41 half-years would have to count, so one is left out.
        [...common, religion, subjectsWith(3, 2, more), subjectsWith(2, 3, more)],
        [...common, halfYears(2, ...RELIGION), subjectsWith(3, 3, more)],
      ];
    },
    isAdmitted: ({ deficits }, _, pupil) =>
      pupil.paperPoints > 0 &&
      deficits + (pupil.paperPoints < 9 ? 2 : 0) <= 8 &&
      pointsIn(pupil, pupil.exams) >= 100 &&
      pointsIn(pupil, ['Deutsch', 'Mathematik', ...pupil.advanced]) >= 48,
    examWeight: 4,
    passesExams: (pupil) => {
      const ofSubjects = (...subjects: string[]) =>
        pupil.examPoints.filter((_, index) => subjects.includes(pupil.exams[index]));
      // The advanced course takes the place of Deutsch or Mathematik if one of them is no exam.
      const leading = ofSubjects('Deutsch', 'Mathematik');
      const [advanced] = ofSubjects(...pupil.advanced);
      const others = ofSubjects(
        ...without(LANGUAGES_AND_SCIENCES, ...(leading.length < 2 ? pupil.advanced : [])),
      );
      const core = [...leading, ...(leading.length < 2 ? [advanced] : []), Math.max(...others)];
      const countWeak = (points: number[]) => points.filter((value) => value < 4).length;
      return (
        passedCount(pupil, pupil.exams) >= 3 &&
        passedCount(pupil, ['Deutsch', 'Mathematik', ...pupil.advanced]) >= 1 &&
        4 * sum(core) >= 40 &&
        countWeak(core) <= 1 &&
        BAVARIAN_FIELDS.every((field) => countWeak(ofSubjects(...field)) <= 1) &&
        !pupil.examPoints.includes(0)
      );
    },
  },

  // APO-GOSt §§ 11 and 28 to 30
  'DE-NW': {
    least: 35,
    most: 40,
    mostInSport: 4,
    doubled: ({ advanced }) => advanced,
    demands: ({ courses }) => {
      const society = ['Geschichte', 'Sozialwissenschaften', 'Geographie', 'Pädagogik'];
      const common = [
        ...COMMON,
        subjectsWithLastTwo(3, LANGUAGES_AND_SCIENCES),
        halfYears(2, 'Geschichte'),
        halfYears(2, 'Sozialwissenschaften'),
        halfYears(2, 'Kunst', 'Musik', 'Literatur', 'Vokalpraktischer Kurs'),
      ];
      // Without Religion, Philosophie takes its place. It can be the social science all the same,
      // since two half-years of another one count anyway.
      const hasReligion = RELIGION.some((subject) => subject in courses);
      return [
        [
          ...common,
          subjectsWith(4, 1, [...society, 'Psychologie', 'Philosophie']),
          halfYears(2, ...(hasReligion ? RELIGION : ['Philosophie'])),
        ],
      ];
    },
    isAdmitted: ({ results, deficits, advancedDeficits }) =>
      deficits <= (results <= 37 ? 7 : 8) && advancedDeficits <= 3,
    examWeight: 5,
    passesExams: (pupil) =>
      passedCount(pupil, pupil.exams) >= 2 && passedCount(pupil, pupil.advanced) >= 1,
  },

  // AVO-GOBAK § 15 and Anlage 2
  'DE-NI': {
    least: 32,
    most: 36,
    mostInSport: 3,
    doubled: ({ exams }) => exams.slice(0, 2),
    demands: ({ exams }) => {
      const arts = ['Kunst', 'Musik', 'Darstellendes Spiel'];
      const isEmphasis = (...subjects: string[]) =>
        subjects.some((subject) => exams.indexOf(subject) === 0 || exams.indexOf(subject) === 1);
      const emphasis = () => {
        if (isEmphasis('Sport', 'Geschichte')) return subjectsWith(2, 3, LANGUAGES_AND_SCIENCES);
        if (isEmphasis(...arts)) return subjectsWith(2, 2, arts);
        if (isEmphasis('Informatik', ...SCIENCES))
          return subjectsWith(4, 2, ['Informatik', ...SCIENCES]);
        return subjectsWith(4, 2, LANGUAGES);
      };
      return [
        [
          ...COMMON,
          halfYears(2, 'Geschichte'),
          halfYears(2, 'Politik-Wirtschaft'),
          halfYears(2, 'Seminarfach'),
          subjectsWith(2, 1, [...RELIGION, 'Werte und Normen', 'Philosophie']),
          subjectsWith(2, 1, arts),
          emphasis(),
        ],
      ];
    },
    isAdmitted: ({ results, deficits, advancedDeficits }) =>
      deficits <= (results <= 34 ? 6 : 7) && advancedDeficits <= 3,
    examWeight: 4,
    passesExams: passesThreeOfFive,
  },

  // OAVO §§ 24 to 26
  'DE-HE': {
    least: 32,
    most: 32,
    mostInSport: 3,
    doubled: ({ advanced }) => advanced,
    demands: () => [
      [
        ...COMMON,
        subjectsWith(2, 3, LANGUAGES_AND_SCIENCES),
        halfYears(2, 'Politik und Wirtschaft'),
        subjectsWithLastTwo(1, ['Geschichte']),
        halfYears(2, 'Kunst', 'Musik', 'Darstellendes Spiel'),
      ],
    ],
    isAdmitted: ({ deficits, advancedDeficits }, blockI, pupil) => {
      const doubledPoints = 2 * pointsIn(pupil, pupil.advanced);
      return (
        deficits <= 6 &&
        advancedDeficits <= 2 &&
        doubledPoints >= 80 &&
        blockI - doubledPoints >= 120
      );
    },
    examWeight: 4,
    passesExams: passesThreeOfFive,
  },

  // SOGYA §§ 48 and 50
  'DE-SN': {
    least: 40,
    most: 40,
    mostInSport: 4,
    doubled: ({ advanced }) => advanced,
    demands: ({ courses }) => {
      const takenSciences = SCIENCES.filter((subject) => subject in courses);
      const sciences = takenSciences.length > 1 ? SCIENCES : [...SCIENCES, 'Informatik'];
      return [
        [
          ...COMMON,
          subjectsWith(4, 2, sciences),
          halfYears(4, 'Geschichte'),
          halfYears(2, 'Geographie', 'GRW'),
          halfYears(2, 'Kunst', 'Musik'),
          halfYears(2, ...RELIGION),
          ...Object.keys(courses).map((subject) => halfYears(1, subject)),
        ],
      ];
    },
    isAdmitted: ({ deficits, advancedDeficits }, _, { courses }) =>
      deficits <= 8 && advancedDeficits <= 4 && !Object.values(courses).flat().includes(0),
    examWeight: 4,
    passesExams: passesThreeOfFive,
  },
} satisfies Record<string, Ordinance>;

export type StateByHand = keyof typeof ORDINANCES;
export const STATES_BY_HAND = Object.keys(ORDINANCES) as StateByHand[];

/**
 * The Abitur of five states, calculated a second time, as a patient pupil would by hand: every choice
 * of half-years is tried out. It shares no code with the engine, so a mistake in either shows. Null
 * if more half-years would have to count than can.
 */
export function abiturByHand(state: StateByHand, pupil: AbiturPupil): HandResult | null {
  const ordinance: Ordinance = ORDINANCES[state];
  const paper = ordinance.hasPaper ? pupil.paperPoints : 0;
  const choices = possibleChoices(pupil, ordinance).map((choice) => {
    const scale = ordinance.hasPaper ? 1 : 40 / choice.weights;
    const blockI = Math.round(choice.points * scale) + paper;
    const isAdmitted =
      blockI >= 200 && !choice.hasZero && ordinance.isAdmitted(choice, blockI, pupil);
    return { ...choice, blockI, isAdmitted };
  });
  if (choices.length === 0) return null;

  const isAdmitted = choices.some((choice) => choice.isAdmitted);
  const possible = choices.filter((choice) => choice.isAdmitted === isAdmitted);
  const blockI = Math.max(...possible.map((choice) => choice.blockI));
  const blockII = ordinance.examWeight * sum(pupil.examPoints);
  const isPassed = isAdmitted && blockII >= 100 && ordinance.passesExams(pupil);
  const paperDeficits = ordinance.hasPaper && paper < 9 ? 2 : 0;
  return {
    isAdmitted,
    blockI,
    blockII,
    grade: isPassed ? gradeOf(blockI + blockII) : null,
    counts: possible
      .filter((choice) => choice.blockI === blockI)
      .map(({ results, deficits }) => ({ results, deficits: deficits + paperDeficits })),
  };
}

function possibleChoices(pupil: AbiturPupil, ordinance: Ordinance): Choice[] {
  for (const demands of ordinance.demands(pupil)) {
    const choices = choicesOf(pupil, ordinance, demands);
    if (choices.length > 0) return choices;
  }
  return [];
}

/** Of all choices that meet the demands, the best for each number of results and deficits. */
function choicesOf(pupil: AbiturPupil, ordinance: Ordinance, demands: Demand[]): Choice[] {
  const subjects = Object.keys(pupil.courses);
  const sums = { results: 0, weights: 0, points: 0, deficits: 0, advancedDeficits: 0 };
  let choices: Choice[] = [{ ...sums, hasZero: false, met: demands.map(() => 0) }];
  for (const [index, subject] of subjects.entries()) {
    const later = subjects.slice(index + 1);
    const bestChoices = new Map<string, Choice>();
    for (const terms of selectionsOf(subject, pupil, ordinance)) {
      for (const before of choices) {
        const choice = withTerms(before, subject, terms, pupil, ordinance, demands);
        const { results, deficits, hasZero, met, points } = choice;
        const key = [results, deficits, hasZero, ...met].join();
        const isBest = points > (bestChoices.get(key)?.points ?? -1);
        if (isBest && canStillCount(choice, later, pupil, ordinance, demands))
          bestChoices.set(key, choice);
      }
    }
    choices = [...bestChoices.values()];
  }
  return choices;
}

/** The best so many half-years of the subject, with and without the last two. */
function selectionsOf(
  subject: string,
  { courses, advanced, exams }: AbiturPupil,
  { mostInSport }: Ordinance,
): number[][] {
  const taken = takenTerms(courses[subject]);
  if ([...advanced, ...exams].includes(subject)) return [taken];

  const pointsOf = (term: number) => courses[subject][term - 1] ?? 0;
  const bestFirst = taken.toSorted((a, b) => pointsOf(b) - pointsOf(a));
  const lastTwoFirst = bestFirst.toSorted((a, b) => Number(b > 2) - Number(a > 2));
  const most = subject === 'Sport' ? mostInSport : 4;
  return [0, 1, 2, 3, 4]
    .filter((count) => count <= Math.min(most, taken.length))
    .flatMap((count) => [bestFirst.slice(0, count), lastTwoFirst.slice(0, count)]);
}

function withTerms(
  before: Choice,
  subject: string,
  terms: number[],
  pupil: AbiturPupil,
  ordinance: Ordinance,
  demands: Demand[],
): Choice {
  const points = terms.map((term) => pupil.courses[subject][term - 1] ?? 0);
  const weight = ordinance.doubled(pupil).includes(subject) ? 2 : 1;
  const deficits = points.filter((value) => value < 5).length;
  const isAdvanced = pupil.advanced.includes(subject);
  return {
    results: before.results + terms.length,
    weights: before.weights + weight * terms.length,
    points: before.points + weight * sum(points),
    deficits: before.deficits + deficits,
    advancedDeficits: before.advancedDeficits + (isAdvanced ? deficits : 0),
    hasZero: before.hasZero || points.includes(0),
    met: demands.map((demand, index) =>
      Math.min(demand.least, before.met[index] + contribution(demand, subject, terms)),
    ),
  };
}

/** Whether the later subjects can still complete the choice. */
function canStillCount(
  { results, met }: Choice,
  later: string[],
  { courses }: AbiturPupil,
  { least, most }: Ordinance,
  demands: Demand[],
): boolean {
  const laterTerms = later.map((subject) => takenTerms(courses[subject]));
  return (
    results <= most &&
    results + laterTerms.flat().length >= least &&
    demands.every((demand, index) => {
      const open = later.map((subject, place) => contribution(demand, subject, laterTerms[place]));
      return met[index] + sum(open) >= demand.least;
    })
  );
}

function contribution({ subjects, measure }: Demand, subject: string, terms: number[]): number {
  return subjects.includes(subject) ? measure(terms) : 0;
}

function takenTerms(results: (number | null)[]): number[] {
  return [1, 2, 3, 4].filter((term) => results[term - 1] !== null);
}

function passesThreeOfFive(pupil: AbiturPupil): boolean {
  return (
    passedCount(pupil, pupil.exams) >= 3 &&
    passedCount(pupil, pupil.advanced) >= 1 &&
    !pupil.examPoints.includes(0)
  );
}

function passedCount({ exams, examPoints }: AbiturPupil, subjects: string[]): number {
  return examPoints.filter((points, index) => points >= 5 && subjects.includes(exams[index]))
    .length;
}

export function without(subjects: string[], ...others: string[]): string[] {
  return subjects.filter((subject) => !others.includes(subject));
}

function pointsIn({ courses }: AbiturPupil, subjects: string[]): number {
  return sum(subjects.flatMap((subject) => courses[subject]).map((points) => points ?? 0));
}

/** 17/3 minus a 180th of the points, cut to one decimal. */
function gradeOf(points: number): number {
  return Math.min(40, Math.max(10, Math.floor((1020 - points) / 18))) / 10;
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
