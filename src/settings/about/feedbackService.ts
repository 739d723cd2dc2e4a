import { isBackendConfigured, openBackend } from '#/data/clients/backend.ts';
import { UNIQUE_VIOLATION } from '#/data/services/signedInService.ts';

/** The backend refuses a longer `email`, `name` or `school`. */
export const SENDER_MAX = 200;

export interface Feedback {
  /** Belongs to these texts, so that a second try does not send them twice. */
  id: string;
  type: 'bug' | 'idee' | 'sonstiges';
  title: string;
  description: string;
  email: string;
}

export async function sendFeedback(
  { id, type, title, description, email }: Feedback,
  sender: { name?: string; school?: string } | null,
): Promise<void> {
  if (!isBackendConfigured) throw new Error('Von hier kann kein Feedback verschickt werden.');
  try {
    const backend = await openBackend();
    const answer = await backend?.from('feedback').insert({
      id,
      type,
      title: title.trim(),
      description: description.trim() || null,
      email: email.trim() || null,
      name: sender?.name?.slice(0, SENDER_MAX) || null,
      school: sender?.school?.slice(0, SENDER_MAX) || null,
    });
    if (answer?.error && answer.error.code !== UNIQUE_VIOLATION) throw answer.error;
  } catch (cause) {
    throw new Error('Konnte nicht gesendet werden. Versuch es später nochmal.', { cause });
  }
}
