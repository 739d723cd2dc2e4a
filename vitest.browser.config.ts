import { defineConfig } from 'vitest/config';

// Here, since a test's thread cannot change it: pages and tests live in the same zone.
process.env.TZ = 'Europe/Berlin';

/** They only end a test that hangs: a slow or busy machine must not fail one. */
export const LIMITS = {
  testTimeout: 180_000,
  hookTimeout: 180_000,
  expect: { poll: { timeout: 20_000 } },
};

/** For tests whose file starts a database of its own. */
export const OWN_DATABASE = {
  // Node can crash when several threads of one process end their WebAssembly databases.
  pool: 'forks' as const,
  // Optimising the database's code would take longer than a test file runs.
  execArgv: ['--liftoff-only'],
};

/** Tests about the speed of fingers and movements, which need a machine that keeps up. */
const ALONE = [
  'src/grades/entry/gradeEntry.browser.ts',
  'src/settings/appearance/AppearanceSection.browser.ts',
  'src/shell/layers/LayerRouter.browser.ts',
  'src/shell/navigation/PageCarousel.browser.ts',
];

/** The browser tests, after all others. */
export default defineConfig({
  test: {
    ...LIMITS,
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
