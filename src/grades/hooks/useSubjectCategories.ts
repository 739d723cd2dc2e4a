import type { SubjectCategory } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

const NONE: SubjectCategory[] = [];

/** The pupil's own subject categories. `changeCategories` takes a function that edits them. */
export function useSubjectCategories() {
  const categories = useAppStore((state) => state.settings?.customSubjectCategories ?? NONE);
  const changeCategories = useAppStore((state) => state.changeSubjectCategories);
  return { categories, changeCategories };
}
