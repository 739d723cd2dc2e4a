import type { Page } from 'playwright-core';
import { setupAt, startSignedIn } from './account.ts';
import { runSql } from './signedInPupil.ts';
import { finishSetup, press, signUp } from './wayIn.ts';

interface NewPupil {
  name: string;
  /** The name that `addSchool` returned, or the name of a school that every new backend has. */
  school: string;
}

/** Old enough to share everything with classmates. */
const BIRTH_DATE = '2005-01-01';

/** Where school and pupils are, because only pupils near the school can join a class. */
const PLACE = { latitude: 48.14, longitude: 11.58 };

/** Adds a school for one test, so that its classes are separate from those of other tests. */
export async function addSchool(page: Page): Promise<string> {
  const name = `Schule ${crypto.randomUUID().slice(0, 8)}`;
  await runSql(
    page,
    `insert into schools (name, region_subdivision, approved, latitude, longitude)
      values ('${name}', 'DE-BY', true, ${PLACE.latitude}, ${PLACE.longitude})`,
  );
  return name;
}

/**
 * Finishes the setup of a new pupil with the subjects Mathematik and Deutsch, which leads to the
 * planner; returns the new account's email.
 */
export async function enrol(
  page: Page,
  { name, school, classLetter = 'b' }: NewPupil & { classLetter?: string | null },
): Promise<string> {
  const [{ id }] = await runSql(page, `select id from schools where name = '${school}'`);
  const setup = setupAt('done', ['Mathematik', 'Deutsch'], {
    name,
    birthDate: BIRTH_DATE,
    schoolId: id,
    school,
    classLetter,
    schoolMode: classLetter ? 'class' : 'school',
  });
  await stayAtSchool(page);
  const { email } = await startSignedIn(page, { setup });
  await finishSetup(page);
  return email;
}

/**
 * Goes from the landing page through the setup, chooses class 9b of the school and stops at the
 * step that proposes a grading system; returns the new account's email.
 */
export async function chooseClass(page: Page, { name, school }: NewPupil): Promise<string> {
  await stayAtSchool(page);
  const email = await signUp(page);
  await page.getByLabel('Vorname').fill(name);
  await press(page, 'Weiter');
  await page.getByLabel('Geburtsdatum').fill(BIRTH_DATE);
  await press(page, 'Weiter');
  await page.getByLabel('Schule suchen').fill(school);
  await press(page, new RegExp(`^${school}`));
  await press(page, 'Weiter');
  await press(page, 'Gymnasium');
  await press(page, 'Stufe 9');
  await press(page, /^Klasse 9b/);
  return email;
}

async function stayAtSchool(page: Page): Promise<void> {
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation(PLACE);
}

/** Simulates the holiday service: summer holidays from August to mid-September each year. */
export function answerWithSummerHolidays(page: Page): Promise<unknown> {
  return page.context().route(/SchoolHolidays/, (route) => {
    const year = new URL(route.request().url()).searchParams.get('validFrom')?.slice(0, 4);
    const name = [{ language: 'DE', text: 'Sommerferien' }];
    return route.fulfill({
      json: [{ id: 'summer', name, startDate: `${year}-08-01`, endDate: `${year}-09-15` }],
    });
  });
}
