import { expect, test } from 'vitest';
import { openSignedIn } from '#/testing/account.ts';
import { runSql } from '#/testing/signedInPupil.ts';

test('a homework that is too large for the account stays on the device until it is shortened', async () => {
  const { page } = await openSignedIn({ path: '/planen', data: 'full' });
  const writeNote = async (text: string) => {
    await page.getByText('Erörterung überarbeiten').first().click();
    await page
      .getByRole('button', { name: /bearbeiten/i })
      .last()
      .click();
    const note = page.locator('textarea');
    if (!(await note.isVisible())) await page.getByText('Mehr Optionen').click();
    await note.fill(text);
    await page.getByRole('button', { name: 'Speichern' }).click();
  };
  const storedNote = () =>
    runSql(
      page,
      `select data ->> 'description' as note from tasks where data ->> 'title' like 'Erör%'`,
    );

  await writeNote('Werther '.repeat(100_000));
  await page.getByText('ist zu groß für dein Konto').waitFor();
  expect(await storedNote()).toEqual([{ note: null }]);

  await writeNote('Werther');
  await expect.poll(storedNote).toEqual([{ note: 'Werther' }]);
});
