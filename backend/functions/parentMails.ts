import type { Message } from './context.ts';

const WHAT_IT_IS = `pultino ist kostenlos und kein Angebot der Schule. Ist das nicht Ihr Kind, hat sich jemand bei der Adresse vertippt: Dann löschen Sie diese E-Mail einfach.`;

/** Asks for the consent to friends, sharing and AI. */
export function consentMail(to: string, childName: string | undefined, link: string): Message {
  const child = childInMail(childName);
  return {
    kind: 'mail',
    to,
    subject: `${child} bittet um Ihre Zustimmung bei pultino`,
    text: `Guten Tag,

${child} nutzt die Schul-App pultino und möchte dort mit Freunden lernen und KI-Funktionen (ab 13) nutzen. Unter 16 Jahren geht das nur mit Ihrer Zustimmung. Was dabei passiert, sehen Sie hier:
${link}

Der Link gilt 30 Tage. Über ihn können Sie Ihre Zustimmung auch später zurückziehen.

${WHAT_IT_IS}`,
    link,
  };
}

/** Asks whether a new birth date is right, which makes the pupil older. */
export function birthDateMail(to: string, childName: string | undefined, link: string): Message {
  return {
    kind: 'mail',
    to,
    subject: 'Neues Geburtsdatum bei pultino bestätigen',
    text: `Guten Tag,

${childInMail(childName)} möchte in der Schul-App pultino das Geburtsdatum ändern. Bitte prüfen Sie die Angabe:
${link}

Der Link gilt 30 Tage. Ohne Ihre Antwort bleibt das bisherige Datum.

${WHAT_IT_IS}`,
    link,
  };
}

/**
 * Tells a parent who has refused that the pupil now asks somebody else. A stranger may have refused,
 * too: `contact` leads to the operator, also in the next mail.
 */
export function otherAddressMail(
  to: string,
  childName: string | undefined,
  link: string,
  contact: string,
): Message {
  const child = childInMail(childName);
  return {
    kind: 'mail',
    to,
    subject: `${child} fragt bei pultino eine andere Adresse`,
    text: `Guten Tag,

Sie haben Freunde, Teilen und KI-Funktionen in der Schul-App pultino abgelehnt. ${child} hat jetzt eine andere E-Mail-Adresse um Zustimmung gebeten. Ihre Entscheidung gilt trotzdem, bis Sie selbst sie ändern:
${link}

Gehört die andere Adresse nicht dem anderen Elternteil, sprechen Sie bitte mit Ihrem Kind.

Ist das nicht Ihr Kind, hat sich jemand bei der Adresse vertippt: Schreiben Sie uns bitte von dieser Adresse aus, damit wir Ihre Antwort löschen können: ${contact}`,
    link,
  };
}

/** Tells a second parent that the first one has refused. */
export function refusedMail(to: string, childName: string | undefined, contact: string): Message {
  const child = childInMail(childName);
  return {
    kind: 'mail',
    to,
    subject: `${child} möchte bei pultino mit Freunden lernen`,
    text: `Guten Tag,

${child} nutzt die Schul-App pultino und möchte dort mit Freunden lernen und KI-Funktionen (ab 13) nutzen. Unter 16 Jahren geht das nur mit Zustimmung der Eltern.

Der andere Elternteil hat das schon abgelehnt. Das gilt, bis er es selbst zurücknimmt; einen Link dafür hat er gerade bekommen. Bitte sprechen Sie miteinander.

Hat niemand von Ihnen abgelehnt? Dann war vielleicht die erste Adresse falsch geschrieben. Schreiben Sie uns: ${contact}

${WHAT_IT_IS}`,
  };
}

/** Pupils choose the name, so it must not be able to contain an address for whoever gets the mail. */
function childInMail(name = ''): string {
  const plainName = name.replace(/[^\p{L}\p{M}\d '’-]/gu, '').trim();
  return `Ihr Kind ${plainName.slice(0, 40)}`.trim();
}
