import { db } from '../../clients/database.ts';

/** The records to delete with lessons, so that no changes of these lessons are left behind. */
export async function lessonRemoval(ids: string[]) {
  return {
    lessons: ids,
    lessonChanges: await db.lessonChanges.where('lessonId').anyOf(ids).primaryKeys(),
  };
}
