import { parseArgs } from 'node:util';
import { checkHistories } from './histories/history.ts';

const USAGE = `npm run histories [-- --seed 1 --count 10 --steps 1000]
Lets simulated devices live through random histories until one fails.
--seed    of the first history; the next one has the next seed
--count   how many histories
--steps   how many steps each of them has`;

const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    count: { type: 'string', default: '10' },
    steps: { type: 'string', default: '1000' },
    help: { type: 'boolean' },
  },
});

if (values.help) {
  console.log(USAGE);
} else {
  const [seed, histories, stepsEach] = [values.seed, values.count, values.steps].map(Number);
  await checkHistories({ seed, histories, stepsEach }).catch((error: Error) => {
    console.error(error.message);
    process.exitCode = 1;
  });
  if (!process.exitCode) {
    const seeds = `Seeds ${seed} to ${seed + histories - 1}`;
    console.log(`${seeds}, ${stepsEach} steps each: devices and cloud agree.`);
  }
}
