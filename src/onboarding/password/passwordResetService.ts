import {
  type BackendClient,
  isRecoveryReturn,
  openBackend,
  openRecoveryClient,
} from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { mailedAppLink } from '#/data/device/hosts.ts';

/** The account whose password may be changed: that of the mail's link, else the signed-in one. */
export interface PasswordSession {
  backend: BackendClient;
  email: string;
  /** Such a session is only used to change the password. It doesn't sign the app in. */
  isFromLink: boolean;
}

/** Has the backend send a mail with the link. Throws a sentence for the pupil. */
export async function sendPasswordResetMail(email: string): Promise<void> {
  const backend = await openRecoveryClient().catch(fail);
  const answer = await backend?.auth.resetPasswordForEmail(email, {
    redirectTo: mailedAppLink('/passwort-neu'),
  });
  if (answer?.error) fail(answer.error);
}

/** Calls `onSession` as soon as there is one. Returns the function that stops waiting. */
export function waitForSession(onSession: (session: PasswordSession) => void): () => void {
  let isWaiting = true;
  let unsubscribe = () => {};

  async function listen() {
    const isFromLink = isRecoveryReturn();
    const backend = await (isFromLink ? openRecoveryClient() : openBackend());
    if (!backend || !isWaiting) return;
    // First reports the present session, also one that the client took from the address.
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

/** Throws a sentence for the pupil. */
export async function changePassword(
  { backend, isFromLink }: PasswordSession,
  password: string,
): Promise<void> {
  const { error } = await backend.auth.updateUser({ password });
  if (error) fail(error);
  // Makes the link's tokens useless, which stay in the browser's history on a shared computer.
  if (isFromLink) await backend.auth.signOut({ scope: 'local' });
}

function fail(cause: Error): never {
  throw new Error(backendFailureText(cause), { cause });
}
