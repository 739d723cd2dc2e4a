// Runs the tests of rules and components that the change touches: everything that is not on the
// main branch yet, committed or not.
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
