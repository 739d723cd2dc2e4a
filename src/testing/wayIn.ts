import type { Locator, Page } from 'playwright-core';
import { now } from '#/data/base/clock.ts';

export const PASSWORD = 'Pultino-2026!';

/** Goes from the landing page to the setup's first step; returns the new account's email. */
export async function signUp(page: Page): Promise<string> {
  const email = await enterNewAccount(page);
  await page.getByLabel('Vorname').waitFor();
  return email;
}

/** Enters and sends a new account, starting on the landing page; returns its email. */
export async function enterNewAccount(page: Page): Promise<string> {
  const email = newAddress();
  await pressOnLanding(page, 'Kostenlos starten');
  await enterAccount(page, email, 'Konto erstellen');
  return email;
}

/** Creates an account on the account card of the settings; returns its email. */
export async function signUpLater(page: Page): Promise<string> {
  const email = newAddress();
  await press(page, 'Neu registrieren');
  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill(PASSWORD);
  await press(page, 'Registrieren');
  await page.getByText('Abgleich aktiv').waitFor();
  return email;
}

/** Starts on the landing page. Which page follows depends on the data of the account. */
export async function signIn(page: Page, email: string, password = PASSWORD): Promise<void> {
  await pressOnLanding(page, 'Anmelden');
  await enterAccount(page, email, 'Anmelden', password);
}

/** Goes from the landing page to the setup's first step, which asks for the name. */
export async function startWithoutAccount(page: Page): Promise<void> {
  await pressOnLanding(page, 'Kostenlos starten');
  await press(page, 'Ohne Konto starten');
  await press(page, 'Ohne Konto weiter');
}

/** Does the setup up to its summary, as Lena, in grade level 9 of a Gymnasium in Bavaria. */
export async function answerSetup(page: Page, subjects: string[] = []): Promise<void> {
  await answerAboutYou(page);
  await answerSchool(page);
  await answerSubjects(page, subjects);
}

async function answerSchool(page: Page): Promise<void> {
  const noSchool = page.getByRole('button', { name: /ohne Schule/ });
  await noSchool.or(page.getByLabel('Bundesland')).waitFor();
  if (await noSchool.isVisible()) await noSchool.click();
  await page.getByLabel('Bundesland').selectOption('Bayern');
  await press(page, 'Weiter');
  await press(page, 'Gymnasium');
  await press(page, 'Stufe 9');
}

export async function answerAboutYou(page: Page, age = 15): Promise<void> {
  await page.getByLabel('Vorname').fill('Lena');
  await press(page, 'Weiter');
  await page.getByLabel('Geburtsdatum').fill(birthDateAt(age));
  await press(page, 'Weiter');
}

/** The birth date of a pupil of this age: 1 January. */
export function birthDateAt(age: number): string {
  return `${new Date(now()).getFullYear() - age}-01-01`;
}

/** Goes from the setup's step that proposes a grading system to its summary. */
export async function answerSubjects(page: Page, subjects: string[]): Promise<void> {
  await chooseSubjects(page, subjects);
  await passFriends(page);
  await passLook(page);
}

async function chooseSubjects(page: Page, subjects: string[]): Promise<void> {
  await page.getByRole('heading', { name: /^Du bekommst/ }).waitFor();
  await press(page, 'Weiter');
  const list = page.getByRole('button', { name: /^Fächer aus einer Liste wählen/ });
  await list.or(page.getByRole('heading', { name: /^Welche Fächer/ })).waitFor();
  // Without an account, the list opens at once.
  if (await list.isVisible()) await list.click();
  for (const subject of subjects) await press(page, new RegExp(`^${subject}`));
  await press(page, /(Fach|Fächern?) weiter$/);
}

/** Passes the step about friends, which only a setup with an account has, like that about reminders. */
export async function passFriends(page: Page): Promise<void> {
  const friends = page.getByRole('heading', { name: /^Freunde (kommen gleich|hinzufügen)/ });
  await friends.or(page.getByRole('heading', { name: 'Wähl deinen Look' })).waitFor();
  if (await friends.isVisible()) await press(page, /^(Weiter|Überspringen)$/);
}

async function passNotify(page: Page): Promise<void> {
  const reminders = page.getByRole('heading', { name: /^Woran sollen wir/ });
  await reminders.or(page.getByRole('heading', { name: 'Wähl deinen Look' })).waitFor();
  if (await reminders.isVisible()) await press(page, /^(Weiter|Später entscheiden)$/);
}

/** Passes the steps about reminders and the look, and reaches the summary of the setup. */
export async function passLook(page: Page): Promise<void> {
  await passNotify(page);
  for (const name of ['Wähl deinen Look', /^Hell oder dunkel/]) {
    await page.getByRole('heading', { name }).waitFor();
    await press(page, 'Weiter');
  }
}

/** Goes from the summary of the setup to the planner. */
export async function finishSetup(page: Page): Promise<void> {
  await press(page, 'Los geht’s');
  await plannerOf(page).waitFor();
}

export function plannerOf(page: Page): Locator {
  return page.getByRole('navigation', { name: 'Hauptseiten' });
}

export async function openTab(page: Page, name: string): Promise<void> {
  await plannerOf(page).getByRole('button', { name, exact: true }).click();
  await plannerOf(page).locator('[aria-current]').and(page.getByRole('button', { name })).waitFor();
  // While the page still moves, Playwright would scroll to its next target, which could swipe the
  // app to another page.
  await page.waitForFunction(() => {
    const active = document.querySelector('.page-carousel > section:not([inert])');
    return active && Math.abs(active.getBoundingClientRect().left) < 1;
  });
}

/** Opens a section of the settings. */
export async function openSection(page: Page, name: string): Promise<void> {
  await page.getByRole('link', { name: 'Einstellungen' }).click();
  await page.getByRole('link', { name, exact: true }).click();
}

export function press(page: Page, name: string | RegExp): Promise<void> {
  return page.getByRole('button', { name, exact: true }).click();
}

/** Presses the first match: the page's header and its first screen have the same buttons. */
export function pressOnLanding(page: Page, name: string): Promise<void> {
  return page.getByRole('button', { name, exact: true }).first().click();
}

/** Goes back while a dialog or another layer is open. */
export async function pressBack(page: Page): Promise<void> {
  await waitForGuard(page, true);
  await page.goBack();
}

/** The guard, a history entry that catches Back, comes and goes a moment after a layer does. */
export async function waitForGuard(page: Page, isGuard: boolean): Promise<void> {
  await page.waitForFunction((wanted) => Boolean(history.state?.isGuard) === wanted, isGuard);
}

export function newAddress(): string {
  return `lena-${crypto.randomUUID()}@schule.test`;
}

async function enterAccount(
  page: Page,
  email: string,
  button: string,
  password = PASSWORD,
): Promise<void> {
  await press(page, 'Mit E-Mail fortfahren');
  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill(password);
  await press(page, button);
}
