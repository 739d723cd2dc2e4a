/*
 * Draws invented Abitur pupils from a seeded number sequence. For each one, the state's plan
 * function chooses the courses and then, through `drawExams`, a set of exams that passes the
 * state's check; `withResults` then adds the points. All steps share one `Dice` object, whose
 * state moves on with each draw. Adding, removing or reordering a draw therefore changes what
 * follows, for this pupil and the later ones.
 */
import {
  type AbiturPupil,
  LANGUAGES,
  LANGUAGES_AND_SCIENCES,
  RELIGION,
  SCIENCES,
  type StateByHand,
  without,
} from './abiturByHand.ts';

/** What a pupil takes, before there are any results. */
interface Plan {
  /** The half-years of each subject. */
  courses: Record<string, number[]>;
  advanced: string[];
  exams: string[];
}

type Dice = ReturnType<typeof diceOf>;

const ALL = [1, 2, 3, 4];
const FIRST = [1, 2];
const LAST = [3, 4];
const SOCIETY = [
  ...['Geschichte', 'Geographie', 'Sozialwissenschaften', 'Pädagogik', 'Psychologie', 'GRW'],
  ...['Politik-Wirtschaft', 'Politik und Wirtschaft', 'Politik und Gesellschaft (PuG)'],
  ...['Wirtschaft und Recht (WR)', 'Philosophie', ...RELIGION],
];

const PLANS: Record<StateByHand, (dice: Dice) => Plan> = {
  'DE-BY': bavarianPlan,
  'DE-NW': westphalianPlan,
  'DE-NI': lowerSaxonPlan,
  'DE-HE': hessianPlan,
  'DE-SN': saxonPlan,
};

/** Pupils with ordinary and unusual subjects, strong and weak: the same ones in every run. */
export function abiturPupils(state: StateByHand, count: number): AbiturPupil[] {
  // The two letters after `DE-` give the seed: for `DE-BY`, 20,000 × 66 + 89 = 1,320,089. All
  // pupils draw from this one sequence, so a higher count keeps the earlier pupils and appends new
  // ones.
  const dice = diceOf(20_000 * state.charCodeAt(3) + state.charCodeAt(4));
  return Array.from({ length: count }, () => withResults(PLANS[state](dice), dice));
}

function diceOf(seed: number) {
  let state = seed;
  const next = () => {
    // The product stays below 2^53, so the arithmetic is exact. The modulus is prime, so a seed
    // that is not a multiple of it never leads to 0, and `next` stays strictly between 0 and 1.
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
  // Gives each item one drawn rank and sorts a new array by it, so the input keeps its order.
  const shuffle = <Item>(items: Item[]): Item[] =>
    items
      .map((item) => ({ item, rank: next() }))
      .sort((a, b) => a.rank - b.rank)
      .map(({ item }) => item);
  return {
    next,
    shuffle,
    pick: <Item>(items: Item[]): Item => items[Math.floor(next() * items.length)],
    isLucky: (chance: number) => next() < chance,
  };
}

/**
 * Talent lies between 4 and 13, each subject's average within 3.5 points of it, and each result
 * within 2 points of the average before rounding. Exam subjects get points in all four half-years,
 * even if the plan lists fewer; other subjects get null where they are not taken. `paperPoints`
 * doubles one result and takes off 0 or 1, so that odd totals occur, too.
 */
function withResults({ courses, advanced, exams }: Plan, { next }: Dice): AbiturPupil {
  // Most are close to failing, where the limits decide.
  const talent = 4 + 9 * next() * next();
  // An average of 14.5 with a draw of 0.9 gives 16.1, which is rounded to 16 and limited to 15.
  const points = (average: number) =>
    Math.min(15, Math.max(0, Math.round(average + 4 * (next() - 0.5))));
  const ofSubject = () => talent + 7 * (next() - 0.5);
  const averages = new Map(Object.keys(courses).map((subject) => [subject, ofSubject()]));
  const averageOf = (subject: string) => averages.get(subject) ?? talent;
  return {
    courses: Object.fromEntries(
      Object.entries(courses).map(([subject, terms]) => [
        subject,
        ALL.map((term) =>
          terms.includes(term) || exams.includes(subject) ? points(averageOf(subject)) : null,
        ),
      ]),
    ),
    advanced,
    exams,
    examPoints: exams.map((subject) => points(averageOf(subject))),
    paperPoints: Math.max(0, 2 * points(talent) - Math.round(next())),
  };
}

/**
 * The first exam drawn is the advanced one, and the check relies on that position. The exams may
 * be shuffled only afterwards, so here the advanced subject need not come first in `exams`.
 */
function bavarianPlan(dice: Dice): Plan {
  const { pick, shuffle, isLucky } = dice;
  const language = pick(LANGUAGES);
  const science = pick(SCIENCES);
  const second = pick(without(LANGUAGES_AND_SCIENCES, language, science));
  const [politics, otherPolitics] = shuffle([
    'Politik und Gesellschaft (PuG)',
    pick(['Geographie', 'Wirtschaft und Recht (WR)']),
  ]);
  const art = pick(['Kunst', 'Musik']);
  const religion = pick(RELIGION);
  const courses = {
    ...inAll('Deutsch', 'Mathematik', language, science, second, 'Geschichte', politics, religion),
    ...inAll(art, 'Sport'),
    [otherPolitics]: pick([FIRST, LAST, ALL]),
    'W-Seminar': FIRST,
    ...(isLucky(0.5) && { [pick(['Chor', 'Orchester', 'P-Seminar'])]: FIRST }),
    ...(isLucky(0.3) && {
      [pick(without(LANGUAGES_AND_SCIENCES, language, science, second))]: pick([FIRST, ALL]),
    }),
  };
  const possible = [language, science, second, 'Geschichte', politics, religion, art, 'Sport'];
  const exams = drawExams(
    dice,
    courses,
    5,
    () => [pick(possible)],
    (chosen) => {
      const countIn = (subjects: string[]) =>
        chosen.filter((subject) => subjects.includes(subject)).length;
      // German may be missing only if the first exam is a language and the exams include another
      // one.
      const withoutGerman = LANGUAGES.includes(chosen[0]) && countIn(LANGUAGES) > 1;
      // Maths may be missing only if the first exam is a science, joined by another science or
      // Informatik, and there is a language, too.
      const withoutMaths =
        SCIENCES.includes(chosen[0]) &&
        countIn([...SCIENCES, 'Informatik']) > 1 &&
        countIn(LANGUAGES) > 0;
      return (
        chosen.indexOf('Sport') < 1 &&
        (chosen.includes('Deutsch') || withoutGerman) &&
        (chosen.includes('Mathematik') || withoutMaths) &&
        covered(chosen, [...LANGUAGES, ...SCIENCES], SOCIETY) === 2
      );
    },
  );
  return { courses, advanced: exams.slice(0, 1), exams: isLucky(0.5) ? exams : shuffle(exams) };
}

/**
 * Later keys replace earlier ones, so the order of the spreads matters: `Geschichte` may start
 * with `LAST`, but if it is drawn as `main`, `inAll` extends it to all four half-years. Sport is
 * not among the candidates for the first exam, so it can only pass as the fourth.
 */
function westphalianPlan(dice: Dice): Plan {
  const { pick, isLucky } = dice;
  const language = pick(LANGUAGES);
  const science = pick(SCIENCES);
  const second = pick(without(LANGUAGES_AND_SCIENCES, language, science));
  const society = ['Geschichte', 'Sozialwissenschaften', 'Geographie', 'Pädagogik'];
  const main = pick([...society, 'Philosophie', 'Psychologie']);
  const religion = isLucky(0.7) ? pick(without(RELIGION, 'Ethik')) : 'Philosophie';
  const courses = {
    [religion]: pick([FIRST, ALL]),
    Geschichte: pick([LAST, ALL]),
    Sozialwissenschaften: pick([LAST, ALL]),
    [pick(['Kunst', 'Musik', 'Literatur', 'Vokalpraktischer Kurs'])]: FIRST,
    ...(isLucky(0.5) && { [pick(['Kunst', 'Musik'])]: ALL }),
    ...inAll('Deutsch', 'Mathematik', language, science, second, main, 'Sport'),
    ...(isLucky(0.6) && {
      [pick(without(LANGUAGES_AND_SCIENCES, language, science, second))]: ALL,
    }),
    [pick(without(society, 'Geschichte', 'Sozialwissenschaften', main))]: ALL,
    ...(isLucky(0.2) && { Projektkurs: FIRST }),
  };
  const exams = drawExams(
    dice,
    courses,
    4,
    () => [pick(['Deutsch', 'Mathematik', language, science])],
    coversFieldsAndCore,
  );
  return { courses, advanced: exams.slice(0, 2), exams };
}

function lowerSaxonPlan(dice: Dice): Plan {
  const { pick, shuffle, isLucky } = dice;
  const language = pick(LANGUAGES);
  const science = pick(SCIENCES);
  const art = pick(['Kunst', 'Musik']);
  const otherLanguage = pick(without(LANGUAGES, language));
  const otherScience = pick(without([...SCIENCES, 'Informatik'], science));
  // Each entry pairs the first two exams with a course to add. All six entries are built before
  // one is picked, so the draws inside the other five are used up, too.
  const [first, added] = pick<[string[], Record<string, number[]>]>([
    [[language, pick(['Deutsch', otherLanguage])], { [otherLanguage]: ALL }],
    [['Geschichte', pick(['Politik-Wirtschaft', 'Geographie'])], { [otherScience]: FIRST }],
    [['Geschichte', 'Politik-Wirtschaft'], { [otherLanguage]: ALL }],
    [[art, pick(['Deutsch', 'Mathematik'])], { 'Darstellendes Spiel': pick([FIRST, ALL]) }],
    [[science, pick(['Mathematik', otherScience])], { [otherScience]: ALL }],
    [['Sport', science], { [pick([otherLanguage, otherScience])]: pick([FIRST, ALL]) }],
  ]);
  const courses = {
    Geschichte: pick([FIRST, LAST, ALL]),
    'Politik-Wirtschaft': pick([FIRST, LAST, ALL]),
    [pick([...RELIGION, 'Werte und Normen'])]: pick([FIRST, ALL]),
    [art]: pick([FIRST, ALL]),
    Seminarfach: pick([[1, 2, 3], ALL]),
    ...added,
    ...inAll('Deutsch', 'Mathematik', language, science, 'Sport', ...first),
    ...(isLucky(0.4) && { [pick(['Geographie', 'Philosophie'])]: ALL }),
  };
  // Sport keeps the first place, since `coversFieldsAndCore` would refuse it in second. The third
  // advanced subject is whatever the shuffle in `drawExams` puts next.
  const exams = drawExams(
    dice,
    courses,
    5,
    () => (first[0] === 'Sport' ? first : shuffle(first)),
    coversFieldsAndCore,
  );
  return { courses, advanced: exams.slice(0, 3), exams };
}

function hessianPlan(dice: Dice): Plan {
  const { pick, isLucky } = dice;
  const language = pick(LANGUAGES);
  const science = pick(SCIENCES);
  const courses = {
    [pick(without(LANGUAGES_AND_SCIENCES, language, science))]: pick([FIRST, ALL]),
    'Politik und Wirtschaft': pick([FIRST, ALL]),
    [pick(['Kunst', 'Musik', 'Darstellendes Spiel'])]: pick([FIRST, ALL]),
    [pick([...RELIGION, 'Philosophie'])]: ALL,
    ...inAll('Deutsch', 'Mathematik', language, science, 'Geschichte', 'Sport'),
    ...(isLucky(0.4) && { [pick(without(LANGUAGES_AND_SCIENCES, language, science))]: ALL }),
    ...(isLucky(0.4) && { Geographie: ALL }),
  };
  // Four groups must be covered by five exams, which leaves one place free. Sport can take it only
  // as the last exam, because the first is drawn from other subjects.
  const exams = drawExams(
    dice,
    courses,
    5,
    () => [pick(['Mathematik', language, science])],
    (chosen) =>
      isSportFirstOrLast(chosen) &&
      covered(chosen, ['Deutsch'], ['Mathematik'], LANGUAGES_AND_SCIENCES, SOCIETY) === 4,
  );
  return { courses, advanced: exams.slice(0, 2), exams };
}

/**
 * A subject drawn twice, such as `GRW`, stays one course, because the objects are merged by name.
 */
function saxonPlan(dice: Dice): Plan {
  const { pick, isLucky } = dice;
  const language = pick(LANGUAGES);
  const science = pick(SCIENCES);
  const otherScience = pick(without([...SCIENCES, 'Informatik'], science));
  const courses = {
    ...inAll('Deutsch', 'Mathematik', language, science, otherScience, 'Geschichte', 'Sport'),
    ...inAll(pick(['GRW', 'Geographie']), pick(['Kunst', 'Musik']), pick(RELIGION)),
    ...(isLucky(0.7) &&
      inAll(pick(without(LANGUAGES_AND_SCIENCES, language, science, otherScience)))),
    ...(isLucky(0.3) && inAll(pick(['GRW', 'Geographie', 'Astronomie']))),
  };
  const exams = drawExams(
    dice,
    courses,
    5,
    () => [pick(['Deutsch', 'Mathematik'])],
    (chosen) =>
      !chosen.includes('Sport') &&
      covered(
        chosen,
        ['Deutsch'],
        ['Mathematik'],
        [...LANGUAGES, ...SCIENCES],
        ['Geschichte', 'GRW', 'Geographie'],
      ) === 4,
  );
  return { courses, advanced: exams.slice(0, isLucky(0.1) ? 3 : 2), exams };
}

/** Exams that the state accepts; the first ones are drawn by `first`. */
function drawExams(
  { shuffle }: Dice,
  courses: Record<string, number[]>,
  count: number,
  first: () => string[],
  areAccepted: (exams: string[]) => boolean,
): string[] {
  // Matches parts of names: `Seminar` rules out `W-Seminar`, `P-Seminar` and `Seminarfach`. What
  // `first` returns is not filtered.
  const possible = Object.keys(courses).filter(
    (subject) => !/Seminar|Projekt|Chor|Orchester|Literatur|Vokal|Astronomie/.test(subject),
  );
  // Draws everything anew, including `first`, until a set passes. Nothing limits the rounds, so
  // the courses must allow at least one accepted set, or the loop never ends.
  for (;;) {
    const start = first();
    // The start stays in front, because the callers cut the advanced subjects from there.
    const exams = [...start, ...shuffle(without(possible, ...start))].slice(0, count);
    if (areAccepted(exams)) return exams;
  }
}

/** How many of the groups of subjects are among the exams. */
function covered(exams: string[], ...groups: string[][]): number {
  // Counts groups, not subjects: two exams from one group count once, and a subject listed in two
  // groups counts for both.
  return groups.filter((group) => exams.some((subject) => group.includes(subject))).length;
}

/**
 * Deutsch, Mathematik, Geschichte and Sport pass, for example: they cover all three fields and two
 * of the core groups, and Sport is last.
 */
function coversFieldsAndCore(exams: string[]): boolean {
  return (
    isSportFirstOrLast(exams) &&
    covered(exams, ['Deutsch', ...LANGUAGES], SOCIETY, [
      'Mathematik',
      'Informatik',
      ...SCIENCES,
    ]) === 3 &&
    covered(exams, ['Deutsch'], ['Mathematik'], LANGUAGES) >= 2
  );
}

function isSportFirstOrLast(exams: string[]): boolean {
  return [-1, 0, exams.length - 1].includes(exams.indexOf('Sport'));
}

/**
 * The subjects share the one `ALL` array, so the half-years must not be changed in place.
 */
function inAll(...subjects: string[]): Record<string, number[]> {
  return Object.fromEntries(subjects.map((subject) => [subject, ALL]));
}
