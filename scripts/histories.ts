import { parseArgs } from 'node:util';
import { checkHistories } from './histories/history.ts';

const USAGE = `npm run histories [-- --seed 1 --count 40 --steps 250]
Lets simulated devices live through random histories until one fails.
--seed    of the first history; the next one has the next seed
--count   how many histories
--steps   how many steps each of them has`;

const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    count: { type: 'string', default: '40' },
    steps: { type: 'string', default: '250' },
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
  if (!process.exitCode) console.log(`${histories * stepsEach} steps: devices and cloud agree.`);
}
