import { openSignedIn } from './account.ts';
import { pupilRecords, runSql } from './signedInPupil.ts';

/** Mia and Lena, each with an account and a browser of her own. */
export async function twoFriends() {
  const [mia, lena] = await Promise.all([openPupil('Mia'), openPupil('Lena')]);
  await runSql(
    lena.page,
    `insert into friendships (requester, addressee, status)
     values ('${mia.userId}', '${lena.userId}', 'accepted')`,
  );
  return { mia, lena };
}

function openPupil(name: string) {
  return openSignedIn({ viewport: 'desktop', data: pupilRecords(18, { name }) });
}
