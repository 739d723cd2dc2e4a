import type { Page } from 'playwright-core';
import { setupAt, startSignedIn } from './account.ts';
import { runSql } from './signedInPupil.ts';
import { finishSetup, press, signUp } from './wayIn.ts';

interface NewPupil {
  name: string;
  /** As `addSchool` returns it, or one that the backend knows from the start. */
  school: string;
}

/** Old enough for all that classmates share. */
const BIRTH_DATE = '2005-01-01';

/** Where the school is, because a class only lets in pupils who are near. */
const PLACE = { latitude: 48.14, longitude: 11.58 };

/** A school of its own keeps the classes of other tests apart. */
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
 * From the end of the setup into the planner, with the subjects Mathematik and Deutsch; returns the
 * address of the new account.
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

/** From the landing page to the grading system; returns the address of the new account. */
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

/** In place of the service that knows the school holidays: August to mid-September, each year. */
export function answerWithSummerHolidays(page: Page): Promise<unknown> {
  return page.context().route(/SchoolHolidays/, (route) => {
    const year = new URL(route.request().url()).searchParams.get('validFrom')?.slice(0, 4);
    const name = [{ language: 'DE', text: 'Sommerferien' }];
    return route.fulfill({
      json: [{ id: 'summer', name, startDate: `${year}-08-01`, endDate: `${year}-09-15` }],
    });
  });
}
