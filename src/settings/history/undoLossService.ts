import { countOf } from '#/data/base/german.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import { db } from '#/data/clients/database.ts';
import type { UndoEntry } from '#/data/model/records.ts';

/** The question to ask before an undo that also deletes other records; null for any other undo. */
export async function undoLossQuestion(entry: UndoEntry): Promise<string | null> {
  const { entityType, entityId: subjectId, inverse } = entry;
  if (entityType !== 'subject' || inverse.kind !== 'delete') return null;

  // Counted in the database, because the subject may belong to another school year.
  const counts: [number, one: string, many: string][] = [
    [await db.grades.where({ subjectId }).count(), 'Note', 'Noten'],
    [await db.tasks.where({ subjectId }).count(), 'Aufgabe', 'Aufgaben'],
    [lessonCount(await db.lessons.where({ subjectId }).toArray()), 'Stunde', 'Stunden'],
    [await db.subjectNotes.where({ subjectId }).count(), 'Notiz', 'Notizen'],
  ];
  const losses = counts.filter(([count]) => count > 0).map((loss) => countOf(...loss));
  if (losses.length === 0) return null;
  const list = new Intl.ListFormat('de-DE').format(losses);
  return `Mit dem Fach verlierst du ${list}. Das lässt sich nicht rückgängig machen. Fortfahren?`;
}
