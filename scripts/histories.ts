import { fork } from 'node:child_process';
import { once } from 'node:events';
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
import { checkHistories } from './histories/history.ts';

const USAGE = `npm run histories [-- --seed 1 --count 10 --steps 10000 --jobs 4]
Lets simulated devices live through random histories, and compares them with the cloud.
--seed    of the first history; the next one has the next seed
--count   how many histories
--steps   how many steps each of them has
--jobs    how many run side by side; each takes a core and about 1 GB`;

const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    count: { type: 'string', default: '10' },
    steps: { type: 'string', default: '10000' },
    jobs: { type: 'string', default: String(Math.ceil(availableParallelism() / 2)) },
    help: { type: 'boolean' },
  },
});
const numbers = [values.seed, values.count, values.steps, values.jobs].map(Number);
const [firstSeed, count, stepsEach, jobs] = numbers;

if (values.help || !numbers.every((number) => Number.isInteger(number) && number > 0)) {
  console.log(USAGE);
  process.exitCode = values.help ? 0 : 1;
} else {
  const agrees = count === 1 ? await checkOne(firstSeed) : await checkSideBySide();
  process.exitCode = agrees ? 0 : 1;
}

async function checkOne(seed: number): Promise<boolean> {
  try {
    await checkHistories({ seed, histories: 1, stepsEach });
  } catch (error) {
    console.error((error as Error).message);
    return false;
  }
  const seconds = Math.round(performance.now() / 1000);
  console.log(`Seed ${seed}, ${stepsEach} steps: devices and cloud agree (${seconds} s).`);
  return true;
}

/** Runs each history in a process of its own, because its backend keeps a core busy. */
async function checkSideBySide(): Promise<boolean> {
  const seeds = Array.from({ length: count }, (_, index) => firstSeed + index);
  const failed: number[] = [];

  async function work(): Promise<void> {
    for (let seed = seeds.shift(); seed; seed = seeds.shift()) {
      const args = [`--seed=${seed}`, '--count=1', `--steps=${stepsEach}`];
      const [code] = await once(fork(import.meta.filename, args), 'exit');
      if (code !== 0) failed.push(seed);
    }
  }

  await Promise.all(Array.from({ length: jobs }, work));
  console.log(`${count - failed.length} of ${count} histories agree.`);
  if (failed.length > 0) console.error(`Failed seeds: ${failed.join(', ')}`);
  return failed.length === 0;
}
