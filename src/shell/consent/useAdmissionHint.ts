import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from './useParentConsent.ts';

/** What a pupil who has asked to be let into a class is waiting for. */
export function useAdmissionHint(): string {
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  return isBlockedByParentConsent(consent)
    ? 'Die Klasse sieht sie erst, wenn deine Eltern zugestimmt haben.'
    : 'Sobald jemand aus der Klasse dich hereinlässt, bist du dabei.';
}
