import type { SubjectCategory } from '#/data/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { inOrder } from './inOrder.ts';

const NONE: SubjectCategory[] = [];

/** The pupil's own subject categories. Each change gets the list that the one before has stored. */
export function useSubjectCategories() {
  const categories = useAppStore((state) => state.settings?.customSubjectCategories ?? NONE);
  return { categories, changeCategories };
}

function changeCategories(edit: (categories: SubjectCategory[]) => SubjectCategory[]) {
  return inOrder(() => {
    const { settings, setSettings } = useAppStore.getState();
    return setSettings({ customSubjectCategories: edit(settings?.customSubjectCategories ?? []) });
  });
}
