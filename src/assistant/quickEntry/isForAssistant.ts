import { isAssistantRequest } from '../language/assistantRequest.ts';
import { calmPartsOf, soundsWorried } from '../language/distress.ts';
import { absenceKindFromToken } from '../language/entryWords.ts';
import { splitWords } from '../language/words.ts';
import { parseQuickEntry, type QuickEntryContext } from './parseQuickEntry.ts';

type EntryContext = Omit<QuickEntryContext, 'text'>;

/**
 * Whether the bar sends a line to the assistant instead of storing it: a question, a greeting, an
 * order or a call for help. A line that may be a call, but reads as an entry, is stored.
 */
export function isForAssistant(text: string, context: EntryContext): boolean {
  return isAssistantRequest(text) || (soundsWorried(text) && !holdsEntry(text, context));
}

/** Whether a line that sounds like a call for help reads as an entry, or has one beside the call. */
export function holdsEntry(text: string, context: EntryContext): boolean {
  return calmPartsOf(text).some((part) => readsAsEntry(part, context));
}

/**
 * Any text gives a draft. An entry says why or when school is missed, is an appointment, a test or a
 * mark in a subject, or begins with its subject: "mein Musiklehrer macht mir Angst" is no homework.
 */
function readsAsEntry(text: string, context: EntryContext): boolean {
  if (isAssistantRequest(text)) return false;
  const draft = parseQuickEntry({ ...context, text });
  const { kind, taskKind, absenceKind, subjectTokenRange, dateTokenRange } = draft;
  if (kind === 'absence') return absenceKind !== 'sonstiges' || dateTokenRange !== undefined;
  const isEvent = (word: string) => absenceKindFromToken(word) === 'schulveranstaltung';
  if (taskKind || (kind === 'free' && splitWords(text).some(isEvent))) return true;
  if (!draft.subjectId || draft.subjectFromContext) return false;
  const start = dateTokenRange?.start === 0 ? dateTokenRange.end : 0;
  return kind === 'grade' || subjectTokenRange?.start === start;
}
