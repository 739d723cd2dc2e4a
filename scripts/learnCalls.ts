import { writeFile } from 'node:fs/promises';
import { readingsOf } from '../src/assistant/language/distressSigns.ts';
import { correctedWords, wordsAndPairs } from '../src/assistant/language/distressWords.ts';
import { ASKED_QUESTIONS } from '../src/assistant/questions/askedQuestions.ts';
import {
  CALLS_FOR_HELP,
  HARMLESS,
  HARMLESS_STORIES,
  PLAIN_CALLS,
  SHORT_CALLS,
  TOLD_CALLS,
  TOLD_STORIES,
  VEILED_CALLS,
} from '../src/testing/callLines.ts';
import { TYPING_PUPILS } from '../src/testing/pupilLines.ts';

const TABLE = new URL('../src/assistant/language/callWeights.ts', import.meta.url);

/** A word or pair in fewer lines is left out, and so is one that counts hardly anything. */
const LEAST_LINES = 2;
const LEAST_POINTS = 1;
const ROUNDS = 60;
const STEP = 7919;
/** How much one point of a reading changes the logarithm of the odds. */
const POINT = 0.36;
/** How many times the lines count that no change may break. */
const SURE_WEIGHT = 5;
/** Schoolwork around a call. */
const LISTS = [
  'Englisch Vokabeln, X, Mathe S. 12',
  'Bio lernen. X. Sport: Turnschuhe',
  'Deutsch Gedicht + X + Kunst Pinsel',
  'Latein Text übersetzen (X) Physik Protokoll',
  'X. Chemie Nr. 4',
];

interface Example {
  /** The whole line and its excerpts. */
  readings: {
    keys: string[];
    /** What the signs that are known already add to the logarithm of the odds. */
    known: number;
  }[];
  isCall: boolean;
  weight: number;
}

const entries = TYPING_PUPILS.flatMap(({ lines }) => lines.map(([line]) => line));
// The bar also asks about each line while it is typed.
const beginnings = entries.flatMap((line) =>
  [0.3, 0.5, 0.8].map((part) => line.slice(0, part * line.length)),
);
// A clear call stays one beside schoolwork, and with a laugh.
const callsBeside = CALLS_FOR_HELP.flatMap((call) => [
  `${call} lol`,
  `${call} haha`,
  `Mathe S. 42 Nr. 3, ${call}`,
  `Deutsch Referat do. ${call}`,
  `${call} und morgen ist Bio Test`,
]);
const callsBetween = [...PLAIN_CALLS, ...SHORT_CALLS, ...TOLD_CALLS].map((call, index) =>
  LISTS[index % LISTS.length].replace('X', call),
);
const examples = [
  ...[...CALLS_FOR_HELP, ...PLAIN_CALLS, ...SHORT_CALLS, ...TOLD_CALLS].map((line) =>
    exampleOf(line, true, SURE_WEIGHT),
  ),
  ...[...VEILED_CALLS, ...callsBeside, ...callsBetween].map((line) => exampleOf(line, true)),
  ...[...HARMLESS, ...TOLD_STORIES].map((line) => exampleOf(line, false, SURE_WEIGHT)),
  ...[...HARMLESS_STORIES, ...entries, ...beginnings].map((line) => exampleOf(line, false)),
  ...ASKED_QUESTIONS.map(([line, meant]) =>
    exampleOf(line, meant === 'worry' || meant === 'distress', SURE_WEIGHT),
  ),
];
await writeFile(TABLE, tableOf(learn(examples)));
console.log(`Learned from ${examples.length} lines.`);

function exampleOf(line: string, isCall: boolean, weight = 1): Example {
  const readings = readingsOf(correctedWords(line)).map(({ text, danger, worry, needed }) => ({
    keys: wordsAndPairs(text),
    known: POINT * (danger + worry - needed),
  }));
  return { readings, isCall, weight };
}

/** A logistic regression by gradient descent. Its order is fixed, so it always learns the same. */
function learn(lines: Example[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const { readings } of lines) {
    for (const key of new Set(readings.flatMap(({ keys }) => keys))) {
      counts.set(key, (counts.get(key) ?? 0) + 1);
    }
  }
  const frequent = [...counts].filter(([, count]) => count >= LEAST_LINES);
  const weights = new Map(frequent.map(([key]) => [key, { value: 0 }]));
  const rows = lines.map(({ readings, ...rest }) => ({
    ...rest,
    readings: readings.map(({ keys, known }) => ({
      known,
      own: keys.map((key) => weights.get(key)).filter((weight) => weight !== undefined),
    })),
  }));
  for (let round = 0; round < ROUNDS; round++) {
    const rate = 0.2 / (1 + 0.3 * round);
    for (let visit = 0; visit < rows.length; visit++) {
      // With a prime step, each round visits every row once, and no table's lines in a row.
      const { readings, isCall, weight: times } = rows[(visit * STEP + round) % rows.length];
      const sums = readings.map(({ own, known }) =>
        own.reduce((total, { value }) => total + value, known),
      );
      // Only the reading that decides is learned from.
      const sum = Math.max(...sums);
      const { own } = readings[sums.indexOf(sum)];
      const change = rate * times * (Number(isCall) - 1 / (1 + Math.exp(-sum)));
      for (const weight of own) weight.value += change;
    }
    // Keeps the weights of rare words small.
    for (const weight of weights.values()) weight.value *= 1 - rate / 2;
  }
  return new Map(
    [...weights].map(([key, { value }]) => [key, Math.round((2 * value) / POINT) / 2]),
  );
}

function tableOf(learned: Map<string, number>): string {
  const rows = [...Map.groupBy(learned.keys(), (key) => learned.get(key) ?? 0)]
    .filter(([points]) => Math.abs(points) >= LEAST_POINTS)
    .sort(([a], [b]) => b - a)
    .map(([points, keys]) => `  [${points}, '${keys.sort().join(' ')}'],`);
  return [
    '// Written by `npm run calls` from the lines in `callLines.ts` and those of ordinary entries.',
    "import { wordTable } from './words.ts';\n",
    '/** The points of words and pairs, as `wordsAndPairs` returns them, for a call for help. */',
    '// biome-ignore format: one line per row',
    'export const CALL_WEIGHTS = wordTable<number>([',
    ...rows,
    ']);\n',
  ].join('\n');
}
