import { createTransport } from 'nodemailer';
import type { Message } from '../functions/context.ts';
import type { HostedSettings } from './settings.ts';

/** Throws unless the mail server accepts the mail. */
export async function sendMail(
  { to, subject, text }: Extract<Message, { kind: 'mail' }>,
  { SMTP_URL, MAIL_FROM }: HostedSettings,
): Promise<void> {
  if (!SMTP_URL || !MAIL_FROM) throw new Error('SMTP_URL or MAIL_FROM is not set');
  // The pupil has typed `to`. As a plain string, it could be a list of several addresses.
  const receiver = { name: '', address: to };
  await createTransport(SMTP_URL).sendMail({ from: MAIL_FROM, to: receiver, subject, text });
}
