import { openBackend } from '#/data/backend.ts';
import { isNativeApp } from '#/data/platform.ts';
import { absoluteAppUrl } from '#/shell/hosts.ts';

/** Where the link in the mail leads. */
export function passwordResetUrl(): string {
  return isNativeApp() ? absoluteAppUrl('/passwort-neu') : `${location.origin}/passwort-neu`;
}

/** Has the backend send a mail with the link; fails with what the backend says. */
export async function sendPasswordResetMail(email: string): Promise<void> {
  const backend = await openBackend();
  const answer = await backend?.auth.resetPasswordForEmail(email, {
    redirectTo: passwordResetUrl(),
  });
  if (answer?.error) throw new Error(answer.error.message);
}

/** Calls `onSession` as soon as somebody is signed in; returns what ends the waiting. */
export function waitForSession(onSession: () => void): () => void {
  let isWaiting = true;
  let unsubscribe = () => {};

  async function listen() {
    const backend = await openBackend();
    if (!backend || !isWaiting) return;
    // Begins with the session that there is, also one that the client took from the address.
    const { data } = backend.auth.onAuthStateChange((_event, session) => session && onSession());
    unsubscribe = () => data.subscription.unsubscribe();
  }
  listen().catch((error) => console.warn('waitForSession error:', error));

  return () => {
    isWaiting = false;
    unsubscribe();
  };
}

/** Changes the password of whoever is signed in; fails with what the backend says. */
export async function changePassword(password: string): Promise<void> {
  const backend = await openBackend();
  const answer = await backend?.auth.updateUser({ password });
  if (answer?.error) throw new Error(answer.error.message);
}
