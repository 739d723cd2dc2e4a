import type { SubjectCategory } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

const NONE: SubjectCategory[] = [];

/** The pupil's own subject categories. Each change receives the list last stored. */
export function useSubjectCategories() {
  const categories = useAppStore((state) => state.settings?.customSubjectCategories ?? NONE);
  const changeCategories = useAppStore((state) => state.changeSubjectCategories);
  return { categories, changeCategories };
}
