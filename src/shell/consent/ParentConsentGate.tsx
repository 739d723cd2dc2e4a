import type { ReactNode } from 'react';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ParentalConsentCard } from './ParentalConsentCard.tsx';
import { useParentConsent } from './useParentConsent.ts';

export interface ConsentGate {
  /** The question for the parents replaces the section, or is shown above it. */
  mode: 'block' | 'notice';
  hint?: string;
}

/** Asks for the parents' consent as long as the backend misses it. */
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
