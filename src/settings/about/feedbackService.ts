import { isBackendConfigured, openBackend } from '#/data/clients/backend.ts';

/** The backend refuses a longer `email`, `name` or `school`. */
export const SENDER_MAX = 200;

export interface Feedback {
  type: 'bug' | 'idee' | 'sonstiges';
  title: string;
  description: string;
  email: string;
}

export async function sendFeedback(
  { type, title, description, email }: Feedback,
  sender: { name?: string; school?: string } | null,
): Promise<void> {
  if (!isBackendConfigured) throw new Error('Von hier kann kein Feedback verschickt werden.');
  try {
    const backend = await openBackend();
    await backend
      ?.from('feedback')
      .insert({
        type,
        title: title.trim(),
        description: description.trim() || null,
        email: email.trim() || null,
        name: sender?.name?.slice(0, SENDER_MAX) || null,
        school: sender?.school?.slice(0, SENDER_MAX) || null,
      })
      .throwOnError();
  } catch (cause) {
    throw new Error('Konnte nicht gesendet werden. Versuch es später nochmal.', { cause });
  }
}
