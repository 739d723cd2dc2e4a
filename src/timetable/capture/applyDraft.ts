import type { Subject } from '#/data/model/records.ts';
import type { AppData, TimetableWrite } from '#/data/store/core/types.ts';
import { type DraftSubject, resolveDraftSubjects } from '#/data/timetable/timetableDraft.ts';
import { planTimetableChanges } from './changePlan.ts';
import { nameKey, type TimetableDraftRow } from './draftRows.ts';
import { changePlanWrite, lessonOfRow, type TimetableTarget, targetWrite } from './draftWrites.ts';

interface Store extends AppData {
  addSubject(input: Omit<Subject, 'id' | 'createdAt'>): Promise<Subject>;
  writeTimetable(write: TimetableWrite): Promise<void>;
}

/** Stores a recognised timetable. Returns the number of lessons. */
export async function applyTimetableDraft(
  store: Store,
  rows: TimetableDraftRow[],
  target: TimetableTarget,
): Promise<number> {
  const subjectIds = await storeSubjects(store, rows);
  const lessons = rows.map((row, index) => lessonOfRow(row, subjectIds[index]));
  const stored = { lessons: store.lessons, rotation: store.settings?.weekRotation };
  await store.writeTimetable(targetWrite(lessons, target, stored));
  return lessons.length;
}

/** Stores what differs between the loaded and the edited rows. Returns the number of changes. */
export async function applyTimetableEdit(
  store: Store,
  loaded: TimetableDraftRow[],
  rows: TimetableDraftRow[],
  weekId: string | null,
): Promise<number> {
  const storedLesson = (lessonId?: string) => store.lessons.find(({ id }) => id === lessonId);
  const steps = planTimetableChanges(loaded, rows, {
    weekId,
    allWeekIds: store.settings?.weekRotation?.weeks.map(({ id }) => id) ?? [],
    weeksOf: (lessonId) => storedLesson(lessonId)?.weeks,
  });
  if (steps.length === 0) return 0;

  const subjectIds = await storeSubjects(store, rows);
  function lessonOf(row: TimetableDraftRow) {
    const before = loaded.find(({ lessonId }) => lessonId === row.lessonId);
    // Two subjects may share a name; a lesson stays with its own.
    const isSameSubject = nameKey(before?.subjectName) === nameKey(row.subjectName);
    const keptId = isSameSubject ? storedLesson(row.lessonId)?.subjectId : undefined;
    return lessonOfRow(row, keptId ?? subjectIds[rows.indexOf(row)]);
  }
  await store.writeTimetable(changePlanWrite(steps, lessonOf));
  return steps.length;
}

/** Creates the subjects that are missing. Returns the subject id of each row. */
async function storeSubjects(store: Store, rows: TimetableDraftRow[]): Promise<string[]> {
  const { ofRows, added } = resolveDraftSubjects({ rows }, store.subjects);
  const ids = new Map<DraftSubject, string>(store.subjects.map((subject) => [subject, subject.id]));
  const system = newSubjectSystem(store);
  for (const subject of added)
    ids.set(subject, (await store.addSubject({ ...subject, system })).id);
  return ofRows.map((subject) => ids.get(subject) ?? '');
}

function newSubjectSystem(state: AppData): Subject['system'] {
  const year = state.schoolYears.find(({ id }) => id === state.activeSchoolYearId);
  const ofYear = year?.oberstufe ? 'oberstufe' : state.settings?.system;
  return state.subjects[0]?.system ?? ofYear ?? 'deutschland';
}
