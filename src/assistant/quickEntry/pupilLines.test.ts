import { expect, test } from 'vitest';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import { DEFAULT_ABSENCE_SETTINGS } from '#/data/model/settings.ts';
import { TYPING_PUPILS } from '#/testing/pupilLines.ts';
import { contextOfPupil } from '#/testing/typingPupil.ts';
import { buildCaptureAbsence, isSharedDraft } from '../capture/saving/captureRecords.ts';
import { isAssistantRequest } from '../language/assistantRequest.ts';
import { applyDraftOverrides, isAfterToday, type QuickEntryDraft } from './draft.ts';
import { parseQuickEntry } from './parseQuickEntry.ts';

type PupilContext = ReturnType<typeof contextOfPupil>;

/** What pressing Enter does, written as in the table. */
function entryOf(draft: QuickEntryDraft, context: PupilContext): string {
  const { now } = context;
  const { taskKind, subjectId, value, tendency, date, endDate, doubt, missing } = draft;
  if (doubt === 'several-entries') return 'several';
  const subject = context.subjects.find(({ id }) => id === subjectId);
  const isTest = draft.kind === 'grade' && value === undefined && isAfterToday(date, now);
  const kind = isTest ? 'test' : draft.kind;
  if (missing.length > 0) return `ask ${kind}`;
  const dayText = (time: number) => {
    const day = new Date(time);
    const year = day.getFullYear() === now.getFullYear() ? '' : day.getFullYear();
    return `${day.getDate()}.${day.getMonth() + 1}.${year}`;
  };
  const isForDays = kind === 'absence' || kind === 'free';
  const lasts = isForDays && date !== undefined && endDate !== undefined && endDate > date;
  return [
    taskKind ?? kind,
    subjectId,
    value !== undefined && `${value}${tendency ?? ''}`,
    date !== undefined && dayText(date) + (lasts ? `-${dayText(endDate)}` : ''),
    isForDays && missedLessonsText(draft, context),
    kind === 'task' && isSharedDraft(draft, subject) && 'shared',
  ]
    .filter(Boolean)
    .join(' ');
}

/** Empty for a whole day, and for lessons that the timetable does not have. */
function missedLessonsText(draft: QuickEntryDraft, context: PupilContext): string {
  if (draft.kind === 'free') return draft.periods ? `lessons ${draft.periods.join('+')}` : '';
  const calendar = { ...context, weekOf: noWeekResolver, settings: DEFAULT_ABSENCE_SETTINGS };
  const { scope, missed } = buildCaptureAbsence(draft, calendar, context.now);
  // The first lesson begins at 8, the second one at 9.
  const periods = new Set(missed.map(({ start }) => Number.parseInt(start, 10) - 7));
  return scope === 'lessons' && missed.length > 0 ? `lessons ${[...periods].join('+')}` : '';
}

test.each(
  TYPING_PUPILS.flatMap((pupil) => {
    const context = contextOfPupil(pupil);
    return pupil.lines.map(([text, entry]) => ({ text, entry, context }));
  }),
)('$text → $entry', ({ text, entry, context }) => {
  if (isAssistantRequest(text)) return expect('question').toBe(entry);
  const draft = applyDraftOverrides(parseQuickEntry({ ...context, text }), {}, context.now);
  expect(entryOf(draft, context)).toBe(entry);
});
