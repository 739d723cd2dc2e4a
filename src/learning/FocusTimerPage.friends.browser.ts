import { expect, test } from 'vitest';
import { runSql } from '#/testing/signedInPupil.ts';
import { twoFriends } from '#/testing/twoFriends.ts';
import { press } from '#/testing/wayIn.ts';

test('a friend sees the ranking and the running timer, until its page is left', async () => {
  const { mia, lena } = await twoFriends();
  const presenceOfMia = () =>
    runSql(
      lena.page,
      `select mode from learning_presence join auth.users on users.id = user_id where email = '${mia.email}'`,
    );

  await mia.page.goto('/lernen/statistik');
  await mia.page.getByText('Mia (du)').waitFor();
  await mia.page.goto('/lernen/fokus');
  await press(mia.page, 'Start');
  await expect.poll(presenceOfMia).toEqual([{ mode: 'pomodoro' }]);

  await lena.page.goto('/lernen/statistik');
  await lena.page.getByTitle('Mia lernt gerade').waitFor();

  // The page stays open, since a browser may drop the last request of one that really closes.
  // Its timer goes on too, and must not share the status again.
  await mia.page.route('**/learning_presence*', (route) =>
    route.request().method() === 'POST' ? route.abort() : route.continue(),
  );
  await mia.page.evaluate(() => dispatchEvent(new PageTransitionEvent('pagehide')));
  await expect.poll(presenceOfMia).toEqual([]);
});
