import { expect, test } from 'vitest';
import { runSql } from '#/testing/signedInPupil.ts';
import { twoFriends } from '#/testing/twoFriends.ts';
import { press } from '#/testing/wayIn.ts';

test('a friend sees the pupil in the ranking, and as studying until the timer page closes', async () => {
  const { mia, lena } = await twoFriends();
  const presenceOfMia = () =>
    runSql(
      lena.page,
      `select mode from learning_presence join auth.users on users.id = user_id where email = '${mia.email}'`,
    );

  await mia.page.goto('/lernen/fokus');
  await press(mia.page, 'Start');
  await expect.poll(presenceOfMia).toEqual([{ mode: 'pomodoro' }]);

  await lena.page.goto('/lernen/statistik');
  await lena.page.getByTitle('Mia lernt gerade').waitFor();

  // Closing is only simulated, because a browser may drop the last request of a closing page.
  // So the timer goes on, and its requests to share the status again are blocked.
  await mia.page.route('**/learning_presence*', (route) =>
    route.request().method() === 'POST' ? route.abort() : route.continue(),
  );
  await mia.page.evaluate(() => dispatchEvent(new PageTransitionEvent('pagehide')));
  await expect.poll(presenceOfMia).toEqual([]);
  await mia.page.goto('/lernen/statistik');
  await mia.page.getByText('Mia (du)').waitFor();
});
