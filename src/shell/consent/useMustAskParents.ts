import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ageFromBirthDate } from './ageRules.ts';
import { useParentConsent } from './useParentConsent.ts';

/** For a setup, during which the backend may not know the birth date yet. */
export function useMustAskParents(birthDate: string): boolean {
  const { parentConsent } = useFeatureFlags();
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const isUnder16 = (ageFromBirthDate(birthDate) ?? 99) < 16;
  return parentConsent && isUnder16 && !consent?.allowed;
}
