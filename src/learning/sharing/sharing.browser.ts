import { expect, test } from 'vitest';
import { runSql } from '#/testing/signedInPupil.ts';
import { twoFriends } from '#/testing/twoFriends.ts';
import { press } from '#/testing/wayIn.ts';

test('a deck can be sent again after a failure, and the friend imports it once', async () => {
  const { mia, lena } = await twoFriends();

  const chooseLena = async () => {
    await mia.page.goto('/karteikarten');
    await press(mia.page, 'Aktionen für Unit 4');
    await mia.page.getByRole('menuitem', { name: 'Teilen' }).click();
    await press(mia.page, 'Lena');
  };
  await chooseLena();
  // The deck arrives, but the answer is lost.
  await mia.page.route('**/send_deck*', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await press(mia.page, 'An 1 senden');
  await mia.page.getByText(/^Senden fehlgeschlagen: Keine Verbindung/).waitFor();
  await mia.page.unroute('**/send_deck*');
  await chooseLena();
  await press(mia.page, 'An 1 senden');
  await mia.page.getByText('An 1 Freund:in gesendet!').waitFor();

  await lena.page.goto('/karteikarten');
  await lena.page.getByText('von Mia · 5 Karten').waitFor();
  await press(lena.page, 'Übernehmen');
  await lena.page.getByText('Von Freunden erhalten').waitFor({ state: 'detached' });
  // Lena already had a deck of this name.
  await expect.poll(() => lena.page.getByRole('link', { name: /^Unit 4/ }).count()).toBe(2);
  const offered = `select 1 from deck_shares join auth.users on users.id = recipient_id where email = '${lena.email}'`;
  // The list is updated before the backend has deleted the offer.
  await expect.poll(() => runSql(lena.page, offered)).toEqual([]);
});
