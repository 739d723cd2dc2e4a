import { expect, test } from 'vitest';
import { TYPING_PUPILS } from '#/testing/pupilLines.ts';
import { contextOfPupil } from '#/testing/typingPupil.ts';
import { isAssistantRequest } from '../language/assistantRequest.ts';
import { applyDraftOverrides, isAfterToday, type QuickEntryDraft } from './draft.ts';
import { parseQuickEntry } from './parseQuickEntry.ts';

/** What pressing Enter does, written as in the table. */
function entryOf(draft: QuickEntryDraft, now: Date): string {
  const { taskKind, subjectId, value, tendency, date, endDate, doubt, missing } = draft;
  if (doubt === 'several-entries') return 'several';
  const isTest = draft.kind === 'grade' && value === undefined && isAfterToday(date, now);
  const kind = isTest ? 'test' : draft.kind;
  if (missing.length > 0) return `ask ${kind}`;
  const dayText = (time: number) => {
    const day = new Date(time);
    const year = day.getFullYear() === now.getFullYear() ? '' : day.getFullYear();
    return `${day.getDate()}.${day.getMonth() + 1}.${year}`;
  };
  const lasts = kind === 'absence' && date !== undefined && endDate !== undefined && endDate > date;
  return [
    taskKind ?? kind,
    subjectId,
    value !== undefined && `${value}${tendency ?? ''}`,
    date !== undefined && dayText(date) + (lasts ? `-${dayText(endDate)}` : ''),
  ]
    .filter(Boolean)
    .join(' ');
}

test.each(
  TYPING_PUPILS.flatMap((pupil) => {
    const context = contextOfPupil(pupil);
    return pupil.lines.map(([text, entry]) => ({ text, entry, context }));
  }),
)('$text → $entry', ({ text, entry, context }) => {
  if (isAssistantRequest(text)) return expect('question').toBe(entry);
  const draft = applyDraftOverrides(parseQuickEntry({ ...context, text }), {}, context.now);
  expect(entryOf(draft, context.now)).toBe(entry);
});
