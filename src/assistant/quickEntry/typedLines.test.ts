import { expect, test } from 'vitest';
import type { GradingSystem } from '#/data/model/records.ts';
import {
  TYPED_LINES,
  TYPED_SUBJECTS,
  type TypedLine,
  UPPER_SCHOOL_LINES,
} from '#/testing/typedLines.ts';
import { contextOfPupil } from '#/testing/typingPupil.ts';
import { parseCaptureInput } from '../capture/chips/captureChips.ts';
import { joinLine } from '../capture/chips/lineOrder.ts';
import { type CaptureLine, EMPTY_LINE, handleCaptureTyping } from '../capture/line/captureLine.ts';
import { splitWords } from '../language/words.ts';
import { applyDraftOverrides, isAfterToday, type QuickEntryDraft } from './draft.ts';
import { parseQuickEntry } from './parseQuickEntry.ts';

/** A Tuesday. */
const now = new Date(2026, 9, 6, 14, 30);

const contextOf = (system: GradingSystem) => ({
  ...contextOfPupil({
    system,
    subjects: TYPED_SUBJECTS,
    week: [],
    holidays: [],
    now: '2026-10-06',
  }),
  now,
});

/** The draft, written as in the table of typed lines. */
function entryOf({ kind, taskKind, subjectId, value, tendency, date, missing }: QuickEntryDraft) {
  if (missing.some((field) => field !== 'subject')) return 'ask';
  const isAnnounced = kind === 'grade' && value === undefined && isAfterToday(date, now);
  const day = date === undefined ? null : new Date(date);
  const isOtherYear = day && day.getFullYear() !== now.getFullYear();
  return [
    taskKind ?? (isAnnounced ? 'test' : kind),
    subjectId ?? (missing.includes('subject') && '?'),
    value !== undefined && `${value}${tendency ?? ''}`,
    day && `${day.getDate()}.${day.getMonth() + 1}.${isOtherYear ? day.getFullYear() : ''}`,
  ]
    .filter(Boolean)
    .join(' ');
}

function typeKeys(text: string, system: GradingSystem): QuickEntryDraft {
  const context = contextOf(system);
  const { chips, pending, overrides } = [...text].reduce<CaptureLine>((line, key) => {
    const { pending, caret = pending.length } = line;
    const value = pending.slice(0, caret) + key + pending.slice(caret);
    const next = handleCaptureTyping(line, value, caret + 1, context);
    return { ...next, caret: next.caret ?? caret + 1 };
  }, EMPTY_LINE);
  expect(splitWords(joinLine(chips, pending))).toEqual(splitWords(text));
  return parseCaptureInput(chips, pending, { ...context, overrides });
}

function expectEntry(draft: QuickEntryDraft, [, entry, titleWords = '']: TypedLine) {
  expect(entryOf(draft)).toBe(entry);
  for (const word of titleWords.split(' ')) {
    expect(draft.title.toLowerCase()).toContain(word.toLowerCase());
  }
}

const lines = [
  ...TYPED_LINES.map((row) => ({ text: row[0], row, system: 'deutschland' as const })),
  ...UPPER_SCHOOL_LINES.map((row) => ({ text: row[0], row, system: 'oberstufe' as const })),
];

test.each(lines)('$text', ({ text, row, system }) => {
  const draft = parseQuickEntry({ ...contextOf(system), text });
  expectEntry(applyDraftOverrides(draft, {}, now), row);
  // Typed key by key, most words become chips before the line is complete.
  expectEntry(typeKeys(text, system), row);
});
