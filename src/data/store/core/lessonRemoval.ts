import { db } from '../../clients/database.ts';

/** What goes when lessons go: their changes would stay behind on every device. */
export async function lessonRemoval(ids: string[]) {
  return {
    lessons: ids,
    lessonChanges: await db.lessonChanges.where('lessonId').anyOf(ids).primaryKeys(),
  };
}
