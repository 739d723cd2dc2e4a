import { db } from '../../clients/database.ts';
import type { Photo, UndoEntry } from '../../model/records.ts';
import type { RecordTableName } from '../../model/recordTables.ts';

/** The records that are deleted with a school year. */
interface SchoolYearContent {
  ids: { [Name in RecordTableName]?: string[] } & { subjects: string[] };
  photos: Photo[];
}

/**
 * The content of the school year. Pass the result of an `earlier` call if records may have been
 * deleted since then: the photos, notes and lesson changes of the deleted records are still found.
 */
export async function schoolYearContent(
  schoolYearId: string,
  earlier?: SchoolYearContent,
): Promise<SchoolYearContent> {
  const ofYear = { schoolYearId };
  const idsIn = async (name: 'subjects' | 'grades' | 'tasks' | 'lessons') => [
    ...new Set([...(await db[name].where(ofYear).primaryKeys()), ...(earlier?.ids[name] ?? [])]),
  ];
  const [subjects, grades, tasks, lessons, focusSessions, absences, schoolPeriods, undoHistory] =
    await Promise.all([
      idsIn('subjects'),
      idsIn('grades'),
      idsIn('tasks'),
      idsIn('lessons'),
      db.focusSessions.where(ofYear).primaryKeys(),
      db.absences.where(ofYear).primaryKeys(),
      db.schoolPeriods.where(ofYear).primaryKeys(),
      db.undoHistory.toArray(),
    ]);
  const [lessonChanges, subjectNotes, photos] = await Promise.all([
    db.lessonChanges.where('lessonId').anyOf(lessons).primaryKeys(),
    db.subjectNotes.where('subjectId').anyOf(subjects).primaryKeys(),
    db.photos
      .where('refId')
      .anyOf([...grades, ...tasks])
      .toArray(),
  ]);
  const recordIds = new Set([...subjects, ...grades, ...tasks, ...lessons]);
  const undoEntries = undoHistory.filter((entry) =>
    undoEntryBelongsToYear(entry, schoolYearId, recordIds),
  );
  return {
    ids: {
      schoolYears: [schoolYearId],
      schoolPeriods,
      subjects,
      grades,
      tasks,
      lessons,
      lessonChanges,
      focusSessions,
      absences,
      subjectNotes,
      photos: photos.map(({ id }) => id),
      undoHistory: undoEntries.map(({ id }) => id),
    },
    photos,
  };
}

function undoEntryBelongsToYear(
  { entityId, inverse }: UndoEntry,
  schoolYearId: string,
  recordIds: Set<string>,
): boolean {
  if (recordIds.has(entityId)) return true;
  switch (inverse.kind) {
    case 'restore':
    case 'restore-absence':
      return inverse.data.schoolYearId === schoolYearId;
    case 'restore-note':
      return recordIds.has(inverse.data.subjectId);
    case 'restore-subject-tree':
      return inverse.subject.schoolYearId === schoolYearId;
    case 'restore-timetable':
      return inverse.lessons.some((lesson) => lesson.schoolYearId === schoolYearId);
    case 'restore-grading-system':
    case 'restore-converted-grades':
    case 'restore-weights':
      return inverse.subjects.some((subject) => subject.schoolYearId === schoolYearId);
    case 'delete':
    case 'restore-settings':
      return false;
  }
}
