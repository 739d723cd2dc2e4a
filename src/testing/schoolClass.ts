import type { Page } from 'playwright-core';
import { runSql } from './signedInPupil.ts';
import { answerSubjects, finishSetup, press, signUp } from './wayIn.ts';

export interface NewPupil {
  name: string;
  /** As `addSchool` returns it, or one that the backend knows from the start. */
  school: string;
  /** How the button of the class begins. */
  klasse?: string;
  /** YYYY-MM-DD */
  birthDate?: string;
}

/** A school of its own keeps the classes of other tests apart. */
export async function addSchool(page: Page): Promise<string> {
  const name = `Schule ${crypto.randomUUID().slice(0, 8)}`;
  await runSql(
    page,
    `insert into schools (name, region_subdivision, approved) values ('${name}', 'DE-BY', true)`,
  );
  return name;
}

/** From the landing page into the planner, with the subjects Mathematik and Deutsch. */
export async function enrol(page: Page, pupil: NewPupil): Promise<string> {
  const email = await chooseClass(page, pupil);
  await answerSubjects(page, ['Mathematik', 'Deutsch']);
  await finishSetup(page);
  return email;
}

/** From the landing page to the grading system; answers the address of the new account. */
export async function chooseClass(page: Page, pupil: NewPupil): Promise<string> {
  const { name, school, klasse = 'Klasse 9b', birthDate = '2005-01-01' } = pupil;
  const email = await signUp(page);
  await page.getByLabel('Vorname').fill(name);
  await press(page, 'Weiter');
  await page.getByLabel('Geburtsdatum').fill(birthDate);
  await press(page, 'Weiter');
  await page.getByLabel('Schule suchen').fill(school);
  await press(page, new RegExp(`^${school}`));
  await press(page, 'Weiter');
  await press(page, 'Gymnasium');
  await press(page, 'Stufe 9');
  await press(page, new RegExp(`^${klasse}`));
  return email;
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
