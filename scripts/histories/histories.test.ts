import { test } from 'vitest';
import { checkHistories } from './history.ts';

// `npm run histories` takes more of them and longer ones. The limit leaves time to shorten a failure.
test('devices and cloud agree after random histories', async () => {
  await checkHistories({ seed: 1, histories: 3, stepsEach: 60 });
}, 900_000);
