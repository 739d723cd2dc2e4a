import { setExamEntry } from '#/abitur/choices/abiturChanges.ts';
import { examDateFromInput } from '#/abitur/dates/examDates.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { normalizeToken, splitWords } from '../../language/words.ts';
import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import { subjectOfWord } from '../../quickEntry/subjectOfWord.ts';
import type { StoredEntry } from './savedEntry.ts';
import { savedExamText } from './savedText.ts';

const ABITUR_EXAM = /^-?abi(?:tur)?(?:pruefung|klausur)?$/;

/**
 * Stores the points and the day of an Abitur exam, which is no mark of a half-year. Returns null if
 * the line is about anything else.
 */
export function useSaveExam(now: Date, text: string, openExam: (subjectId: string) => void) {
  const year = useActiveSchoolYear();
  return async (draft: QuickEntryDraft, subject: Subject): Promise<StoredEntry | null> => {
    const { id } = subject;
    const { examSubjectIds, examPoints, examDates } = year?.abitur ?? {};
    if (!year || !examSubjectIds?.includes(id) || !isAbiturExam(draft, subject, text)) return null;
    if (draft.missing.includes('check')) return null;
    const formerPoints = examPoints?.[id];
    const formerDay = examDates?.[id];
    const { value } = draft;
    // The day of a result can be the one on which the pupil was told, so it replaces no other.
    const isDayKnown = value !== undefined && formerDay !== undefined;
    const date = isDayKnown || !draft.date ? undefined : examDateFromInput(isoLocal(draft.date));
    if (value === undefined && date === undefined) return null;

    const store = (points: number | undefined, day: number | undefined) =>
      useAppStore.getState().changeAbitur(year.id, (current) => ({
        ...setExamEntry('examPoints', id, points)(current),
        ...setExamEntry('examDates', id, day)(current),
      }));
    await store(value ?? formerPoints, date ?? formerDay);
    return {
      label: `${subject.short ?? ''} Abi`.trim(),
      color: subject.color,
      text: savedExamText(subject, { value, date }, now),
      record: { schoolYearId: year.id },
      edit: () => openExam(id),
      revert: () => store(formerPoints, formerDay),
    };
  };
}

/** "Mathe Abi" and "Matheabi", but not "Mathe Probeabi", which is a mark of the half-year. */
function isAbiturExam({ gradeKind = '', title }: QuickEntryDraft, subject: Subject, text: string) {
  if (!/^(?:klausur|schulaufgabe)$/.test(gradeKind)) return false;
  // "Matheabi" and "Abiturprüfung" stay in the title. With any other title, it is something else.
  const words = title ? [title] : splitWords(text);
  return words.map(normalizeToken).some((word) => {
    const rest = subjectOfWord(word, [subject])?.rest;
    return ABITUR_EXAM.test(rest || word);
  });
}
