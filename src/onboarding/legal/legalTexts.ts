import { LEGAL_TEXTS_FORMAT, type LegalPage, type LegalTextBundle } from './legalDocument.ts';
import { mailLink } from './legalInline.ts';
import { type LegalContact, type LegalOperator, streetLines } from './legalOperator.ts';
import { appPrivacyStatement, webPrivacyStatement } from './privacyStatements.ts';

/** The build also writes these texts to `legal.json`, where installed apps look for newer ones. */
export function buildLegalTexts(operator: LegalOperator): LegalTextBundle {
  return {
    format: LEGAL_TEXTS_FORMAT,
    impressum: imprint(operator.contact),
    datenschutzWeb: webPrivacyStatement(operator),
    datenschutzApp: appPrivacyStatement(operator),
  };
}

function imprint(contact: LegalContact): LegalPage {
  const { parentName, city, email, phone } = contact;
  const paragraphs = {
    Anbieter: `pultino – ${parentName}\n${streetLines(contact)}\n${city}`,
    Kontakt: `E-Mail: ${mailLink(email)}\nTelefon: ${phone}`,
    'Verantwortlich für den Inhalt': `${parentName} (Anschrift wie oben)`,
    Verbraucherstreitbeilegung:
      'Wir sind weder bereit noch verpflichtet, an Streitbeilegungsverfahren vor einer Verbraucherschlichtungsstelle teilzunehmen.',
    'Haftung für Inhalte':
      'Für eigene Inhalte auf diesen Seiten sind wir gemäß § 7 Abs. 1 DDG nach den allgemeinen Gesetzen verantwortlich. Nach §§ 8 bis 10 DDG sind wir nicht verpflichtet, übermittelte oder gespeicherte fremde Informationen zu überwachen oder nach Umständen zu forschen, die auf eine rechtswidrige Tätigkeit hinweisen. Sobald wir von einer konkreten Rechtsverletzung erfahren, entfernen wir die betroffenen Inhalte umgehend.',
    Urheberrecht:
      'Die von den Betreibern erstellten Inhalte und Werke auf diesen Seiten unterliegen dem deutschen Urheberrecht. Wer sie über die gesetzlichen Schranken hinaus vervielfältigen, bearbeiten oder verbreiten möchte, braucht dafür unsere Zustimmung. Beiträge Dritter sind als solche gekennzeichnet.',
  };
  return {
    title: 'Impressum',
    subtitle: 'Angaben gemäß § 5 DDG (Digitale-Dienste-Gesetz)',
    sections: Object.entries(paragraphs).map(([title, text]) => ({ title, blocks: [text] })),
  };
}
