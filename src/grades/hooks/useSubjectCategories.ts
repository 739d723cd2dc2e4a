import type { SubjectCategory } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

const NONE: SubjectCategory[] = [];

/** The pupil's own subject categories. `changeCategories` edits the stored list. */
export function useSubjectCategories() {
  const categories = useAppStore((state) => state.settings?.customSubjectCategories ?? NONE);
  const changeCategories = useAppStore((state) => state.changeSubjectCategories);
  return { categories, changeCategories };
}
