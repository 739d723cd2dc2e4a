import { test } from 'vitest';
import { checkHistories } from './history.ts';

// A history is a series of steps on several devices. `npm run histories` runs more and longer ones.
// The time limit includes the search for the shortest form of a history that fails.
test('devices and cloud agree after random histories', async () => {
  await checkHistories({ seed: 1, histories: 3, stepsEach: 60 });
}, 900_000);
