import { mkdtemp, rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import * as fc from 'fast-check';
import { build } from 'vite';
import { startTestBackend, type TestBackend } from '../../backend/testing/startTestBackend.ts';
import { expectAgreement } from './agreement.ts';
import type { Command } from './commands.ts';
import { startDevice } from './simulatedDevice.ts';

export interface Step {
  device: number;
  action: Command['name'] | 'restart';
  pick: number;
}

const DEVICES = 3;
/** In a long history, later changes would cover up what went wrong in its middle. */
const STEPS_BETWEEN_CHECKS = 250;

const ACTIONS: [weight: number, ...actions: Step['action'][]][] = [
  [
    6,
    'addTask',
    'changeTask',
    'changeTask',
    'deleteTask',
    'addGrade',
    'changeGrade',
    'deleteGrade',
  ],
  [3, 'undo', 'addSubject', 'changeSubject', 'wait', 'goOnline'],
  [2, 'goOffline', 'loseAnswer', 'pull', 'returnToPage', 'changeSettings'],
  [
    1,
    'deleteSubject',
    'importDeck',
    'deleteDeck',
    'refuse',
    'cutLiveChannel',
    'moveClock',
    'changeGrading',
    'restart',
  ],
];

const anyStep: fc.Arbitrary<Step> = fc.record({
  device: fc.nat(DEVICES - 1),
  action: fc.oneof(
    ...ACTIONS.map(([weight, ...actions]) => ({
      weight: weight * actions.length,
      arbitrary: fc.constantFrom(...actions),
    })),
  ),
  pick: fc.nat(999),
});

export interface HistoryOptions {
  /** The first history has this seed, the second the next one. */
  seed: number;
  histories: number;
  stepsEach: number;
}

/**
 * Lets several devices of one pupil live through random histories and compares them in the end.
 * The first history that fails is made as short as possible and thrown together with its seed.
 */
export async function checkHistories(options: HistoryOptions): Promise<void> {
  const backend = await startTestBackend();
  const file = await buildDevice();
  const failureOf = (steps: Step[]) =>
    runHistory(backend, file, steps).then(
      () => null,
      (error: Error) => error,
    );
  try {
    for (let seed = options.seed; seed < options.seed + options.histories; seed++) {
      const steps = await fc.sample(anyStep, { seed, numRuns: options.stepsEach });
      const failure = await failureOf(steps);
      if (!failure) continue;
      console.warn(`History ${seed} fails, ${failure.message}\nLooking for its shortest form …`);
      throw await shortened(steps, failure, seed, failureOf);
    }
  } finally {
    await backend.close();
    await rm(dirname(file), { recursive: true });
  }
}

/** Leaves out steps, many at once and then single ones, as long as the history still fails. */
async function shortened(
  steps: Step[],
  failure: Error,
  seed: number,
  failureOf: (steps: Step[]) => Promise<Error | null>,
): Promise<Error> {
  let [shortest, cause] = [steps, failure];
  for (let size = Math.ceil(steps.length / 2); size >= 1; size = Math.floor(size / 2)) {
    for (let start = 0; start < shortest.length; ) {
      const shorter = shortest.toSpliced(start, size);
      const stillFails = await failureOf(shorter);
      if (stillFails) [shortest, cause] = [shorter, stillFails];
      else start += size;
    }
  }
  const story = shortest.map(({ device, action, pick }) => `  ${device} ${action} ${pick}`);
  return new Error(`History ${seed} fails:\n${story.join('\n')}\n${cause.message}`, { cause });
}

/** The app without its screens, as one script for the threads. */
async function buildDevice(): Promise<string> {
  const outDir = await mkdtemp('node_modules/.histories-');
  await build({
    configFile: false,
    logLevel: 'warn',
    define: {
      'import.meta.env.VITE_BACKEND_URL': 'historyBackend.url',
      'import.meta.env.VITE_BACKEND_KEY': 'historyBackend.key',
    },
    build: { ssr: 'scripts/histories/device.ts', outDir, minify: false },
  });
  return join(process.cwd(), outDir, 'device.js');
}

let accounts = 0;

async function runHistory(backend: TestBackend, file: string, steps: Step[]): Promise<void> {
  accounts += 1;
  const email = `mia-${accounts}@schule.example`;
  const devices = Array.from({ length: DEVICES }, (_, index) =>
    startDevice(file, {
      backendUrl: backend.url,
      backendKey: backend.anonKey,
      clockOffsetMs: (index - 1) * 4 * 60_000,
      saved: null,
    }),
  );
  try {
    await devices[0].run('signUp', 0, email);
    await Promise.all(devices.slice(1).map((device) => device.run('signIn', 0, email)));

    for (const [index, { device, action, pick }] of steps.entries()) {
      if (action === 'restart') await devices[device].restart(email);
      else await devices[device].run(action, pick, `${action} ${index}`);
      const isCheckDue = (index + 1) % STEPS_BETWEEN_CHECKS === 0 || index === steps.length - 1;
      if (isCheckDue) await expectAgreement(backend, email, devices);
    }
  } finally {
    await Promise.all(devices.map((device) => device.end()));
  }
}
