import { writeFile } from 'node:fs/promises';
import { LINE_KINDS, type LineKind, signsOfKind } from '../src/assistant/quickEntry/kindSigns.ts';
import { readNumbers } from '../src/assistant/quickEntry/lineNumbers.ts';
import { tokenLine } from '../src/assistant/quickEntry/tokenLine.ts';
import { TYPING_PUPILS } from '../src/testing/pupilLines.ts';
import { TYPED_LINES, TYPED_SUBJECTS, UPPER_SCHOOL_LINES } from '../src/testing/typedLines.ts';
import { contextOfPupil } from '../src/testing/typingPupil.ts';

const TABLE = new URL('../src/assistant/quickEntry/kindWeights.ts', import.meta.url);

/** A sign in fewer lines is left out, and so is one that tells hardly anything. */
const LEAST_LINES = 4;
const LEAST_WEIGHT = 0.3;
const ROUNDS = 20;
const STEP = 7919;
/** Keeps the weights of rare signs small. */
const DECAY = 0.001;

interface Example {
  signs: string[];
  kind: LineKind;
}

const USAGE = `npm run kinds                     learns from the tables of typed lines
npm run kinds -- "Bio Test ne 5"  says which words speak for which kind of entry`;

const others = { subjects: TYPED_SUBJECTS, week: [], holidays: [], now: '2026-10-06' };
const marksPupil = { ...others, system: 'deutschland' as const, lines: TYPED_LINES };
const pointsPupil = { ...others, system: 'oberstufe' as const, lines: UPPER_SCHOOL_LINES };

const [text, ...rest] = process.argv.slice(2);
if (text === '--help' || rest.length > 0) console.log(USAGE);
else if (text) await explain(text);
else await writeTable();

async function writeTable(): Promise<void> {
  const examples = [...TYPING_PUPILS, marksPupil, pointsPupil].flatMap((pupil) => {
    const context = contextOfPupil(pupil);
    return pupil.lines.flatMap(([line, entry]): Example[] => {
      const kind = kindOf(entry);
      return kind ? [{ signs: signsOf(line, context), kind }] : [];
    });
  });
  await writeFile(TABLE, tableOf(learn(examples)));
  console.log(`Learned from ${examples.length} lines.`);
}

async function explain(line: string): Promise<void> {
  const { chancesOfKinds } = await import('../src/assistant/quickEntry/likelyKind.ts');
  const signs = signsOf(line, contextOfPupil(marksPupil));
  console.table(Object.fromEntries(signs.map((sign) => [sign, chancesOfKinds([sign])])));
  console.table({ [line]: chancesOfKinds(signs) });
}

function signsOf(text: string, context: ReturnType<typeof contextOfPupil>): string[] {
  const line = tokenLine(text);
  return [...signsOfKind(line, readNumbers(line, context), context.subjects)];
}

/** Undefined for a line that holds several entries, or of which only "ask" is known. */
function kindOf(entry: string): LineKind | undefined {
  const [word, asked] = entry.split(' ');
  const name = word === 'ask' ? asked : word;
  return name === 'termin' ? 'task' : LINE_KINDS.find((kind) => kind === name);
}

/** A logistic regression by gradient descent. Its order is fixed, so it always learns the same. */
function learn(lines: Example[]): Map<string, number[]> {
  const counts = new Map<string, number>();
  for (const sign of lines.flatMap(({ signs }) => signs)) {
    counts.set(sign, (counts.get(sign) ?? 0) + 1);
  }
  const frequent = [...counts].filter(([, count]) => count >= LEAST_LINES);
  const learned = new Map(frequent.map(([sign]) => [sign, LINE_KINDS.map(() => 0)]));
  const rows = lines.map(({ signs, kind }) => ({
    own: signs.map((sign) => learned.get(sign)).filter((weight) => weight !== undefined),
    kind: LINE_KINDS.indexOf(kind),
  }));
  for (let round = 0; round < ROUNDS; round++) {
    const rate = 0.1 / (1 + 0.2 * round);
    for (let visit = 0; visit < rows.length; visit++) {
      // With a prime step, each round visits every row once, and no pupil's lines in a row.
      const { own, kind } = rows[(visit * STEP + round) % rows.length];
      const powers = LINE_KINDS.map((_kind, at) =>
        Math.exp(own.reduce((sum, weight) => sum + weight[at], 0)),
      );
      const total = powers.reduce((sum, power) => sum + power);
      for (const weight of own) {
        powers.forEach((power, at) => {
          weight[at] += rate * (Number(at === kind) - power / total - DECAY * weight[at]);
        });
      }
    }
  }
  return learned;
}

function tableOf(learned: Map<string, number[]>): string {
  const rows = [...learned]
    .filter(([, weight]) => weight.some((one) => Math.abs(one) >= LEAST_WEIGHT))
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(
      ([sign, weight]) =>
        `  ['${sign}', [${weight.map((one) => Math.round(10 * one)).join(', ')}]],`,
    );
  return [
    '// Written by `npm run kinds` from the tables of typed lines.\n',
    '/** How much each sign speaks for a task, a test, a grade, an absence and a question, in tenths. */',
    '// biome-ignore format: one line per row',
    'export const KIND_WEIGHTS = new Map<string, readonly number[]>([',
    ...rows,
    ']);\n',
  ].join('\n');
}
