import { isAssistantRequest } from '../language/assistantRequest.ts';
import { soundsDistressed, soundsVaguelyWorried, soundsWorried } from '../language/distress.ts';
import type { QuickEntryDraft } from './draft.ts';
import { parseQuickEntry, type QuickEntryContext } from './parseQuickEntry.ts';

/**
 * Whether the bar sends a line to the assistant instead of storing it: a question, a greeting, an
 * order or a call for help. A line that may be a call, but reads as an entry, is stored.
 */
export function isForAssistant(text: string, context: Omit<QuickEntryContext, 'text'>): boolean {
  if (isAssistantRequest(text)) return true;
  if (!soundsWorried(text)) return false;
  const isVague = soundsVaguelyWorried(text) && !soundsDistressed(text);
  return !(isVague && readsAsEntry(parseQuickEntry({ ...context, text })));
}

/** Any line gives a draft, but an entry names its subject, its appointment, or why or when it is missed. */
function readsAsEntry(draft: QuickEntryDraft): boolean {
  if (draft.kind === 'absence') {
    return draft.absenceKind !== 'sonstiges' || draft.dateTokenRange !== undefined;
  }
  const namesSubject = draft.subjectId !== undefined && !draft.subjectFromContext;
  return namesSubject || draft.taskKind !== undefined;
}
