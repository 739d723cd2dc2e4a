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
