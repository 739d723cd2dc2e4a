// Runs the tests of rules and components that are affected by your changes: by everything that is
// not yet on the main branch, committed or not.
import { spawnSync } from 'node:child_process';
import { startVitest } from 'vitest/node';

const landed = ['origin/main', 'main'].find(
  (branch) => spawnSync('git', ['rev-parse', '--verify', '--quiet', branch]).status === 0,
);

const run = await startVitest('test', [], {
  run: true,
  project: ['rules', 'components'],
  changed: landed ?? 'HEAD',
});
await run.close();
