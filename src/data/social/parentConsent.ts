/** The state of the parents' consent. Only the backend decides it, never the app. */
export interface ParentConsentState {
  /** Null while the backend does not know the pupil's age. */
  needsParentConsent: boolean | null;
  allowed: boolean;
  /** Absent before the parents were asked. */
  status?: 'pending' | 'granted' | 'revoked';
  parentEmail?: string;
  /** ISO time of the last mail. */
  lastSentAt?: string;
  birthDateChange?: BirthDateChange;
  /**
   * ISO time until which the pupil, who was 16 or older until recently, may correct the birth date
   * without the parents.
   */
  correctableUntil?: string;
}

/** A new birth date that makes the pupil older, which the parents are asked to confirm. */
export interface BirthDateChange {
  status: 'pending' | 'confirmed' | 'rejected';
  /** YYYY-MM-DD */
  newBirthDate: string;
  parentEmail: string;
  lastSentAt: string;
}

const CONSENT_RESEND_COOLDOWN_MS = 120_000;

/** Whether friends, sharing and AI are blocked. Nothing is blocked until the backend answers. */
export function isBlockedByParentConsent(state: ParentConsentState | null): boolean {
  // If the backend has answered but does not know the age, they are blocked, too.
  return state !== null && state.needsParentConsent !== false && !state.allowed;
}

/**
 * How long to wait until another mail can be sent to the same address: at most two minutes, even if
 * the device's clock is slow. The backend checks the time as well.
 */
export function consentResendWaitMs(lastSentAt: string | undefined, time: number): number {
  if (!lastSentAt) return 0;
  const passed = time - Date.parse(lastSentAt);
  if (Math.abs(passed) >= CONSENT_RESEND_COOLDOWN_MS) return 0;
  return CONSENT_RESEND_COOLDOWN_MS - Math.max(passed, 0);
}

/** Such as m•••@example.org: enough to recognise the address. */
export function maskEmail(address: string): string {
  const at = address.lastIndexOf('@');
  return at > 0 ? `${[...address][0]}•••${address.slice(at)}` : address;
}
