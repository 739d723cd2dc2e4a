import { openApp } from './browser.ts';
import { pupilRecords, runSql } from './signedInPupil.ts';
import { signUpLater } from './wayIn.ts';

/** Mia and Lena, each with an account and a browser of her own. */
export async function twoFriends() {
  const mia = await signedInPupil('Mia');
  const lena = await signedInPupil('Lena');
  await runSql(
    lena.page,
    `insert into friendships (requester, addressee, status)
     select a.id, b.id, 'accepted' from auth.users a, auth.users b
     where a.email = '${mia.email}' and b.email = '${lena.email}'`,
  );
  return { mia, lena };
}

async function signedInPupil(name: string) {
  const data = pupilRecords(18, { name });
  const page = await openApp({ path: '/einstellungen?section=profile', viewport: 'desktop', data });
  return { page, email: await signUpLater(page) };
}
