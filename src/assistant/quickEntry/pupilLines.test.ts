import { expect, test } from 'vitest';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import { findKnownSubject } from '#/data/subjects/findSubject.ts';
import {
  buildHoliday,
  buildLesson,
  buildPublicHoliday,
  buildSubject,
} from '#/testing/buildRecords.ts';
import { isAssistantRequest } from '../language/assistantRequest.ts';
import { applyDraftOverrides, type QuickEntryDraft } from './draft.ts';
import { parseQuickEntry } from './parseQuickEntry.ts';
import { TYPING_PUPILS, type TypingPupil } from './pupilLines.ts';

function contextOf({ system, subjects, week, holidays, now }: TypingPupil) {
  return {
    system,
    subjects: subjects.split(', ').map((name) => {
      return buildSubject({
        id: name,
        name,
        short: findKnownSubject(name)?.short ?? name.slice(0, 2),
        system,
      });
    }),
    lessons: week.flatMap((names, day) =>
      names.split(', ').flatMap((subjectId, period) => {
        const hour = String(8 + period).padStart(2, '0');
        if (subjectId === '-') return [];
        return buildLesson({ subjectId, weekday: day + 1, start: `${hour}:00`, end: `${hour}:45` });
      }),
    ),
    holidays: holidays.map(([name, first, last]) =>
      first === last ? buildPublicHoliday(name, first) : buildHoliday(name, first, last),
    ),
    config: DEFAULT_GRADING_CONFIG,
    now: new Date(`${now.slice(0, 10)}T00:00`),
  };
}

/** What pressing Enter does, written as in the table. */
function entryOf(draft: QuickEntryDraft, now: Date): string {
  const { kind, taskKind, subjectId, value, tendency, date, endDate, doubt, missing } = draft;
  if (doubt === 'several-entries') return 'several';
  if (missing.length > 0) return 'ask';
  const dayText = (time: number) => {
    const day = new Date(time);
    const year = day.getFullYear() === now.getFullYear() ? '' : day.getFullYear();
    return `${day.getDate()}.${day.getMonth() + 1}.${year}`;
  };
  const lasts = kind === 'absence' && date !== undefined && endDate !== undefined && endDate > date;
  return [
    taskKind ?? (kind === 'grade' && value === undefined ? 'test' : kind),
    subjectId,
    value !== undefined && `${value}${tendency ?? ''}`,
    date !== undefined && dayText(date) + (lasts ? `-${dayText(endDate)}` : ''),
  ]
    .filter(Boolean)
    .join(' ');
}

test.each(
  TYPING_PUPILS.flatMap((pupil) => {
    const context = contextOf(pupil);
    return pupil.lines.map(([text, entry]) => ({ text, entry, context }));
  }),
)('$text → $entry', ({ text, entry, context }) => {
  if (isAssistantRequest(text)) return expect('question').toBe(entry);
  const draft = applyDraftOverrides(parseQuickEntry({ ...context, text }), {}, context.now);
  expect(entryOf(draft, context.now)).toBe(entry);
});
