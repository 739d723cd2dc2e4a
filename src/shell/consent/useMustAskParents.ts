import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isUnder16 } from './ageRules.ts';
import { useParentConsent } from './useParentConsent.ts';

/** For a setup, during which the backend may not know the birth date yet. */
export function useMustAskParents(birthDate: string): boolean {
  const { parentConsent } = useFeatureFlags();
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  return parentConsent && isUnder16(birthDate) && !consent?.allowed;
}
