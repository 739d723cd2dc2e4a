import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { pupilRecords, runSql } from '#/testing/signedInPupil.ts';
import { press, signUpLater } from '#/testing/wayIn.ts';

async function signedInPupil(name: string) {
  const data = pupilRecords(18, { name });
  const page = await openApp({ path: '/einstellungen?section=profile', viewport: 'desktop', data });
  return { page, email: await signUpLater(page) };
}

test('a friend sees the ranking and the running timer, until its page is left', async () => {
  const [mia, lena] = await Promise.all([signedInPupil('Mia'), signedInPupil('Lena')]);
  await runSql(
    lena.page,
    `insert into friendships (requester, addressee, status)
     select a.id, b.id, 'accepted' from auth.users a, auth.users b
     where a.email = '${mia.email}' and b.email = '${lena.email}'`,
  );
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

  await mia.page.goto('about:blank');
  await expect.poll(presenceOfMia).toEqual([]);
});
