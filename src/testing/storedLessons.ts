import { useAppStore } from '#/data/store/store.ts';
import { buildLesson } from './buildRecords.ts';
import { restart } from './testStore.ts';

const store = useAppStore.getState;

/** The id of a rotation week, by its name. */
export function weekId(name: string): string {
  return store().settings?.weekRotation?.weeks.find((week) => week.name === name)?.id ?? '';
}

/** Adds a lesson for each text: its room, and after a colon its weeks, such as "204:AB". */
export async function addLessons(subjectId: string, lessons: string[]): Promise<void> {
  if (lessons.some((text) => text.includes(':'))) await store().enableWeekRotation('empty');
  for (const [room, weeks] of lessons.map((text) => text.split(':'))) {
    await store().addLesson(buildLesson({ subjectId, room, weeks: weeks?.split('').map(weekId) }));
  }
}

/** The lessons that are still there after a restart, written as for `addLessons`. */
export async function storedLessons() {
  await restart();
  const weeks = store().settings?.weekRotation?.weeks ?? [];
  const names = (ids: string[]) => ids.map((id) => weeks.find((week) => week.id === id)?.name);
  return store()
    .lessons.map(({ room, weeks }) => (weeks ? `${room}:${names(weeks).join('')}` : room))
    .sort();
}
