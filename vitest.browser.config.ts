import { defineConfig } from 'vitest/config';

// The tests must run in the same time zone as the pages (`scripts/appPage.ts`).
process.env.TZ = 'Europe/Berlin';
// They all start at this moment, so that no hour, weekday or season turns one red.
process.env.TEST_TIME ??= '2026-11-17T18:30';

/** Options for all test files. */
export const EVERY_TEST = {
  setupFiles: ['src/testing/testClock.ts', 'src/testing/patience.ts'],
  // These limits only end tests that hang, so they are long enough for a slow or busy machine.
  testTimeout: 180_000,
  hookTimeout: 180_000,
  expect: { poll: { timeout: 60_000 } },
};

/** Options for test files that start a database of their own. */
export const OWN_DATABASE = {
  // Node can crash when several threads of one process end their WebAssembly databases.
  pool: 'forks' as const,
  // Optimising the database's code would take longer than a test file runs.
  execArgv: ['--liftoff-only'],
};

/** Tests that depend on the speed of gestures or animations, so only two files run at a time. */
const ALONE = [
  'src/grades/entry/gradeEntry.browser.ts',
  'src/planner/PlannerPage.browser.ts',
  'src/settings/appearance/AppearanceSection.browser.ts',
  'src/shell/layers/LayerRouter.browser.ts',
  'src/shell/navigation/PageCarousel.browser.ts',
];

/** The browser tests, which run after all others. */
export default defineConfig({
  test: {
    ...EVERY_TEST,
    ...OWN_DATABASE,
    name: 'browser',
    globalSetup: ['src/testing/browserSetup.ts'],
    projects: [
      {
        test: {
          name: 'parallel',
          include: ['src/**/*.browser.ts'],
          exclude: ALONE,
          sequence: { groupOrder: 1 },
          // A browser keeps two cores busy.
          maxWorkers: '50%',
        },
      },
      {
        test: { name: 'alone', include: ALONE, sequence: { groupOrder: 2 }, maxWorkers: 2 },
      },
    ],
  },
});
