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

  await mia.page.goto('/robots.txt');
  await expect.poll(presenceOfMia).toEqual([]);
});
