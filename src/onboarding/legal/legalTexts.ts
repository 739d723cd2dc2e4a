import { imprint } from './imprint.ts';
import { LEGAL_TEXTS_FORMAT, type LegalTextBundle } from './legalDocument.ts';
import type { LegalOperator } from './legalOperator.ts';
import { appPrivacyStatement, webPrivacyStatement } from './privacyStatements.ts';

/** The app compiles this document in, and the build writes the same one to `legal.json`. */
export function buildLegalTexts(operator: LegalOperator): LegalTextBundle {
  return {
    format: LEGAL_TEXTS_FORMAT,
    impressum: imprint(operator.contact),
    datenschutzWeb: webPrivacyStatement(operator),
    datenschutzApp: appPrivacyStatement(operator),
  };
}
