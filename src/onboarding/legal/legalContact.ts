import { readLegalOperator } from './legalOperator.ts';

export const LEGAL_OPERATOR = readLegalOperator(import.meta.env);
export const LEGAL_CONTACT = LEGAL_OPERATOR.contact;
