import { maskEmail, type ParentConsentState } from '#/data/social/parentConsent.ts';
import { formatIsoDateLong } from './ageRules.ts';

/** The question that went to the parents: for their consent, or about a birth date. */
interface ParentRequest {
  status?: 'pending' | 'granted' | 'revoked' | 'confirmed' | 'rejected';
  parentEmail?: string;
  lastSentAt?: string;
}

export interface ConsentTexts {
  title: string;
  text: string;
}

const CONSENT_RULE =
  'Unter 16 brauchen Freunde, Teilen und KI (ab 13) die Zustimmung deiner Eltern.';

export const AGE_QUESTION: ConsentTexts = {
  title: 'Wie alt bist du?',
  text: `${CONSENT_RULE} Dafür müssen wir dein Alter kennen.`,
};

/** Shown when the backend could not be reached. */
export const NO_ANSWER =
  'Das hat gerade nicht geklappt. Bist du online? Versuch es gleich noch einmal.';

/** The request about `birthDate` or, when that is absent, for consent; empty if never sent. */
export function parentRequest(consent: ParentConsentState, birthDate?: string): ParentRequest {
  if (!birthDate) return consent;
  return consent.birthDateChange?.newBirthDate === birthDate ? consent.birthDateChange : {};
}

/** What the pupil reads about the question, depending on its status. */
export function consentTexts(request: ParentRequest, birthDate?: string): ConsentTexts {
  const { status, parentEmail = '' } = request;
  const day = birthDate && formatIsoDateLong(birthDate);
  if (status === 'pending') {
    const outlook = day
      ? `Sobald deine Eltern den ${day} bestätigen, wird er übernommen.`
      : 'Sobald deine Eltern zustimmen, geht es hier von selbst weiter.';
    return {
      title: 'Wartet auf deine Eltern',
      text: `Die E-Mail ging an ${maskEmail(parentEmail)}. ${outlook} Nichts angekommen? Dann sollen sie im Spam-Ordner nachsehen.`,
    };
  }
  if (status === 'revoked' || status === 'rejected') {
    return {
      title: `Deine Eltern haben ${day ? 'das Datum nicht bestätigt' : 'nicht zugestimmt'}`,
      text: `Du kannst sie nochmal fragen – am besten, nachdem ihr kurz darüber gesprochen habt. Zurücknehmen lässt sich das Nein nur über ${maskEmail(parentEmail)}.`,
    };
  }
  if (day) {
    return {
      title: 'Älter eintragen geht nur mit deinen Eltern',
      text: `Unter 16 schalten deine Eltern Freunde und KI (ab 13) frei – deshalb bestätigen sie auch, wenn du dich älter einträgst (${day}). Wir schicken ihnen eine kurze E-Mail.`,
    };
  }
  return {
    title: 'Frag kurz deine Eltern',
    text: `${CONSENT_RULE} Wir schicken ihnen eine kurze E-Mail – sie stimmen mit einem Klick zu.`,
  };
}
