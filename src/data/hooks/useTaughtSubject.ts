import { now } from '../base/clock.ts';
import { currentSubjectAt } from '../calendar/lessonsNow.ts';
import type { Subject } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';
import { useTaughtLessons } from './useTaughtLessons.ts';

/** The subject that a new entry is most likely about: the one taught now or a moment ago. */
export function useTaughtSubject(): Subject | null {
  const subjects = useAppStore((state) => state.subjects);
  const date = new Date(now());
  return currentSubjectAt(useTaughtLessons(date), subjects, date);
}
