import { test } from 'vitest';
import { checkHistories } from './history.ts';

// `npm run histories` runs more and longer histories. The limit includes shortening a failed one.
test('devices and cloud agree after random histories', async () => {
  await checkHistories({ seed: 1, histories: 3, stepsEach: 60 });
}, 900_000);
