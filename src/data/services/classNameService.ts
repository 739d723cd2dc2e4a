import { db } from '../clients/database.ts';
import { shownClassName } from '../model/schoolConstants.ts';

/** Returns the function that gives a class of the backend the name that the pupil's school uses. */
export async function readClassNaming(): Promise<(name: string) => string> {
  const settings = await db.settings.get('app');
  return (name) => shownClassName(name, settings?.schoolType, settings?.region);
}
