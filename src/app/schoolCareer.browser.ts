import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { NO_APP, setupAt, startSignedIn } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { addSchool, answerWithSummerHolidays } from '#/testing/schoolClass.ts';
import { returnToPage, runSql } from '#/testing/signedInPupil.ts';
import { finishSetup, openSection, openTab, plannerOf, press } from '#/testing/wayIn.ts';

test('a pupil with phone and laptop goes from class 10 to the Abitur', {
  timeout: 600_000,
}, async () => {
  const phone = await openApp({ path: NO_APP });
  await liveOn(new Date(2026, 9, 5, 17), phone);
  const school = await addSchool(phone);
  const email = await setUpClass10(phone, school);
  const laptop = await openApp({ path: NO_APP, viewport: 'desktop' });
  await answerWithSummerHolidays(laptop);
  await liveOn(new Date(2026, 9, 5, 18), laptop);
  await startSignedIn(laptop, { email });
  await plannerOf(laptop).waitFor();
  const both = [phone, laptop];

  await liveOn(new Date(2027, 8, 16, 7), ...both);
  await moveUp(phone);
  await liveOn(new Date(2028, 8, 18, 7), ...both);
  await moveUp(phone);
  for (const page of both) await expectTerm(page, '12/1');
  await joinCourse(phone, email, 'Kunst 1');

  await liveOn(new Date(2029, 1, 12, 7), ...both);
  for (const page of both) await expectTerm(page, '12/2');
  await liveOn(new Date(2029, 8, 17, 7), ...both);
  for (const page of both) await expectTerm(page, '13/1');
  await takeCourseAlong(phone, 'Kunst 1');
  await lookBack(phone, laptop);

  await liveOn(new Date(2030, 7, 5, 10), ...both);
  await openTab(phone, 'Heute');
  await press(phone, 'Schule beendet');
  await phone.getByText('Kein Unterricht mehr').waitFor();
  await liveOn(new Date(2030, 8, 18, 7), ...both);
  for (const page of both) {
    await openTab(page, 'Heute');
    await page.reload();
    await page.getByText('Kein Unterricht mehr').waitFor();
    expect(await page.getByRole('dialog').count()).toBe(0);
  }
});

/** Sets the day in apps that stay open: they notice a new day when the pupil returns. */
async function liveOn(date: Date, ...pages: Page[]): Promise<void> {
  for (const page of pages) {
    await page.clock.setSystemTime(date);
    await returnToPage(page);
  }
}

async function setUpClass10(page: Page, school: string): Promise<string> {
  await answerWithSummerHolidays(page);
  const [{ id: schoolId }] = await runSql(page, `select id from schools where name = '${school}'`);
  const place = { schoolId, school, schoolMode: 'school', gradeLevel: 10 } as const;
  const setup = setupAt('done', ['Mathematik', 'Kunst'], { ...place, birthDate: '2010-01-01' });
  const { email } = await startSignedIn(page, { setup });
  await finishSetup(page);
  return email;
}

/** Accepts everything that the wizard for the new school year proposes. */
async function moveUp(page: Page): Promise<void> {
  await press(page, /^Aufsteigen/);
  const next = page.getByRole('button', { name: /eiter$/ });
  const end = page.getByRole('button', { name: 'Schuljahr starten' });
  while (!(await end.isVisible())) {
    await next.or(end).first().click();
    await page.waitForTimeout(300);
  }
  await end.click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

async function expectTerm(page: Page, term: string): Promise<void> {
  await openTab(page, 'Noten');
  await page.getByRole('tab', { name: term, selected: true }).waitFor();
}

async function joinCourse(page: Page, email: string, name: string): Promise<void> {
  await runSql(
    page,
    `with period as (
       select p.* from school_selections s join school_periods p on p.id = current_school_period_id
       where s.user_id = (select id from auth.users where email = '${email}')
     ), course as (
       insert into groups (school_id, kind, name, grade_level, subject_name, cohort)
       select school_id, 'kurs', '${name}', grade_level, 'Kunst', cohort from period returning id
     )
     insert into school_period_memberships select period.id, course.id, user_id from period, course`,
  );
}

async function takeCourseAlong(page: Page, name: string): Promise<void> {
  await page.reload();
  await openTab(page, 'Heute');
  await press(page, /^Klasse 13 hat begonnen/);
  await page.getByRole('region', { name }).waitFor();
  await press(page, 'Wechsel fertigstellen');
  await page
    .getByRole('button', { name: /^Klasse 13 hat begonnen/ })
    .waitFor({ state: 'detached' });
}

async function lookBack(page: Page, other: Page): Promise<void> {
  await openSection(page, 'Schuljahre');
  await press(page, /^Archiv/);
  await page.getByRole('button', { name: 'Ansehen' }).first().click();
  await page.getByText('Du siehst 2027/28').waitFor();
  await returnToPage(other);
  await expectTerm(other, '13/1');
  await press(page, 'Zurück zu Oberstufe');
  await expectTerm(page, '13/1');
}
