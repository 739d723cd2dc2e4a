import type { ReactNode } from 'react';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ParentalConsentCard } from './ParentalConsentCard.tsx';
import { useParentConsent } from './useParentConsent.ts';

export interface ConsentGate {
  /** The request for the parents' consent replaces the section, or is shown above it. */
  mode: 'block' | 'notice';
  hint?: string;
}

/** Asks for the parents' consent if the pupil needs it and the backend does not have it. */
export function ParentConsentGate({ mode, hint, children }: ConsentGate & { children: ReactNode }) {
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  const isBlocked = isBlockedByParentConsent(consent);
  return (
    <div className="stack">
      {isBlocked && <ParentalConsentCard framed hint={hint} />}
      {(!isBlocked || mode === 'notice') && children}
    </div>
  );
}
