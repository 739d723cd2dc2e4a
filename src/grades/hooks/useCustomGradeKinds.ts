import { inOrder } from '#/data/base/inOrder.ts';
import type { CustomGradeKind } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

const NONE: CustomGradeKind[] = [];

/** The pupil's own grade kinds. `changeKinds` edits the stored list. */
export function useCustomGradeKinds() {
  const kinds = useAppStore((state) => state.settings?.gradingConfig.customKinds ?? NONE);
  return { kinds, changeKinds };
}

function changeKinds(edit: (kinds: CustomGradeKind[]) => CustomGradeKind[]): Promise<void> {
  return inOrder(() => {
    const { settings, setGradingConfig } = useAppStore.getState();
    return setGradingConfig({ customKinds: edit(settings?.gradingConfig.customKinds ?? []) });
  });
}
