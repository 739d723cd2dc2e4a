import { db } from '../../clients/database.ts';

/** The ids to delete with lessons: their own, and those of their changes on single days. */
export async function lessonRemoval(ids: string[]) {
  return {
    lessons: ids,
    lessonChanges: await db.lessonChanges.where('lessonId').anyOf(ids).primaryKeys(),
  };
}
