import { setExamEntry } from '#/abitur/choices/abiturChanges.ts';
import { examDateFromInput } from '#/abitur/dates/examDates.ts';
import { isoLocal } from '#/data/base/dates.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import type { StoredEntry } from './savedEntry.ts';
import { savedExamText } from './savedText.ts';

/** "Mathe Abi 8", but not "Mathe Probeabi 8", which is a mark of the half-year. */
const ABITUR_EXAM = /(?:^|\s)abi(?:tur)?(?:prüfung|klausur)?(?=\s|$)/i;

/**
 * Stores the points or the day of an Abitur exam, which is no mark of a half-year. Returns null if
 * the line is about anything else.
 */
export function useSaveExam(now: Date, text: string, openExam: (subjectId: string) => void) {
  const year = useActiveSchoolYear();
  return async (
    { value, date, gradeKind, title }: QuickEntryDraft,
    subject: Subject,
  ): Promise<StoredEntry | null> => {
    const isExam = gradeKind === 'klausur' && !title && ABITUR_EXAM.test(text);
    if (!isExam || !year?.abitur?.examSubjectIds?.includes(subject.id)) return null;
    const field = value === undefined ? 'examDates' : 'examPoints';
    const entered = value ?? (date && examDateFromInput(isoLocal(date)));
    if (entered === undefined) return null;

    const former = year.abitur[field]?.[subject.id];
    const store = (entry: number | undefined) =>
      useAppStore.getState().changeAbitur(year.id, setExamEntry(field, subject.id, entry));
    await store(entered);
    return {
      label: `${subject.short ?? ''} Abi`.trim(),
      color: subject.color,
      text: savedExamText(subject, { value, date }, now),
      record: { schoolYearId: year.id },
      edit: () => openExam(subject.id),
      revert: () => store(former),
    };
  };
}
