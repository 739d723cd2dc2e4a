import {
  type BackendClient,
  isRecoveryReturn,
  openBackend,
  openRecoveryClient,
} from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { mailedAppLink } from '#/data/device/hosts.ts';

/** The account whose password may be changed: that of the mailed link, else the signed-in one. */
export interface PasswordSession {
  backend: BackendClient;
  email: string;
  /** A session from a link is only used to change the password. It doesn't sign the app in. */
  isFromLink: boolean;
}

/** Sends a mail with a reset link. Throws an error whose message is shown to the pupil. */
export async function sendPasswordResetMail(email: string): Promise<void> {
  const backend = await openRecoveryClient().catch(fail);
  const answer = await backend?.auth.resetPasswordForEmail(email, {
    redirectTo: mailedAppLink('/passwort-neu'),
  });
  if (answer?.error) fail(answer.error);
}

/** Calls `onSession` when a session appears or changes. Returns a function that stops this. */
export function waitForSession(onSession: (session: PasswordSession) => void): () => void {
  let isWaiting = true;
  let unsubscribe = () => {};

  async function listen() {
    const isFromLink = isRecoveryReturn();
    const backend = await (isFromLink ? openRecoveryClient() : openBackend());
    if (!backend || !isWaiting) return;
    // The listener is called first with the current session, which may come from the link.
    const { data } = backend.auth.onAuthStateChange((_event, session) => {
      if (session) onSession({ backend, email: session.user.email ?? '', isFromLink });
    });
    unsubscribe = () => data.subscription.unsubscribe();
  }
  listen().catch((error) => console.warn('waitForSession error:', error));

  return () => {
    isWaiting = false;
    unsubscribe();
  };
}

/** Throws an error whose message is shown to the pupil. */
export async function changePassword(
  { backend, isFromLink }: PasswordSession,
  password: string,
): Promise<void> {
  const { error } = await backend.auth.updateUser({ password });
  if (error) fail(error);
  // Invalidates the link's tokens: others who use this browser can find them in its history.
  if (isFromLink) await backend.auth.signOut({ scope: 'local' });
}

function fail(cause: Error): never {
  throw new Error(backendFailureText(cause), { cause });
}
