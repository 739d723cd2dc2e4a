export const NO_CONNECTION = 'Keine Verbindung. Prüfe dein Internet und versuche es noch einmal.';

const FAILED = 'Das hat nicht geklappt. Versuche es später noch einmal.';
const SIGN_IN_AGAIN = 'Deine Anmeldung ist abgelaufen. Melde dich neu an.';
const LINK_EXPIRED = 'Dieser Link ist abgelaufen oder schon benutzt.';
const ACCOUNT_EXISTS = 'Zu dieser E-Mail gibt es schon ein Konto.';

/** The sign-in service returns English messages, unlike the rest of the backend. */
const SIGN_IN_FAILURES: Record<string, string> = {
  access_denied: 'Die Anmeldung wurde abgebrochen.',
  bad_code_verifier: LINK_EXPIRED,
  email_address_invalid: 'Bitte gib eine gültige E-Mail-Adresse ein.',
  email_exists: ACCOUNT_EXISTS,
  email_not_confirmed:
    'Bitte bestätige zuerst deine E-Mail-Adresse. Ist die Mail weg oder zu alt, erstelle das Konto noch einmal: Dann kommt eine neue.',
  flow_state_expired: LINK_EXPIRED,
  flow_state_not_found: LINK_EXPIRED,
  invalid_credentials: 'E-Mail oder Passwort ist falsch.',
  otp_expired: LINK_EXPIRED,
  over_email_send_rate_limit:
    'Gerade können wir dir keine E-Mail schicken. Versuche es in einer Stunde noch einmal.',
  over_request_rate_limit:
    'Gerade melden sich zu viele auf einmal an. Versuche es in fünf Minuten noch einmal.',
  refresh_token_not_found: SIGN_IN_AGAIN,
  same_password: 'Das ist dein bisheriges Passwort. Wähle ein neues.',
  session_expired: SIGN_IN_AGAIN,
  session_not_found: SIGN_IN_AGAIN,
  user_already_exists: ACCOUNT_EXISTS,
  user_banned: 'Dieses Konto ist gesperrt.',
  user_not_found: 'Dieses Konto gibt es nicht mehr.',
  // Only the two inputs named here can be wrong: the forms check all others before sending.
  validation_failed:
    'Deine Angaben wurden nicht angenommen. Prüfe die E-Mail-Adresse, und ob das Passwort sehr lang ist.',
  weak_password: 'Das Passwort ist zu einfach. Nimm ein anderes.',
};

interface Failure {
  name?: string;
  message?: string;
  code?: string;
}

/** The codes with which the backend refuses a request in a sentence for the pupil. */
const REFUSAL_CODES = ['P0001', 'LOC01'];

/**
 * The German text of an error that was caught or that the backend returned; for a failed
 * connection, a text that says so. `fallback` is for errors of which the pupil understands nothing.
 */
export function backendFailureText(error: unknown, fallback = FAILED): string {
  const { name, message = '', code }: Failure = error ?? {};
  if (isWrittenForPupils({ name, message, code })) return message || fallback;
  if (isConnectionFailure(message)) return NO_CONNECTION;
  if (name === 'AuthSessionMissingError') return SIGN_IN_AGAIN;
  return signInFailureText(code) ?? fallback;
}

/** The app's own errors and the backend's refusals; browser, database and libraries write English. */
function isWrittenForPupils({ name, message = '', code }: Failure): boolean {
  if (code === '42501') return !/^(new row|permission denied)/.test(message);
  return name === 'Error' ? !code : REFUSAL_CODES.includes(code ?? '');
}

/** Whether the text of a failure asks the pupil to try again. */
export function mayWorkLater(failureText: string): boolean {
  return /versuche? es/i.test(failureText);
}

/** What a code of the sign-in service means; null for an unknown one. */
export function signInFailureText(code: string | null | undefined): string | null {
  return SIGN_IN_FAILURES[code ?? ''] ?? null;
}

/** Whether an error message means that a request got no response. Browsers word it differently. */
export function isConnectionFailure(message: string): boolean {
  return /fetch|network|load failed|failed to send|module script|imported module|verbindung/i.test(
    message,
  );
}
