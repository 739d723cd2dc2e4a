import { useState } from 'react';
import type { DraftSubject } from '#/data/timetable/timetableDraft.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { editTimetableWithAi } from './aiTimetableService.ts';
import { hasSameLessons, mergeAiEditRows, type TimetableDraftRow } from './draftRows.ts';

export type DraftReview = ReturnType<typeof useTimetableDraft>;
export type TimetableAiEdit = ReturnType<typeof useTimetableAiEdit>;

interface LastEdit {
  before: TimetableDraftRow[];
  after: TimetableDraftRow[];
  unchanged: boolean;
}

/** A draft under review, edited by hand or by the AI. `firstRows` is only read on mounting. */
export function useTimetableDraft(
  firstRows: TimetableDraftRow[],
  subjects: DraftSubject[],
  checkConsent: CheckConsent,
) {
  const [rows, setRows] = useState(firstRows);
  const aiEdit = useTimetableAiEdit(rows, setRows, subjects, checkConsent);
  const { last, showBefore, busy } = aiEdit;
  return {
    rows,
    setRows,
    subjects,
    aiEdit,
    shownRows: last && showBefore ? last.before : rows,
    viewingBefore: showBefore,
    /** While the AI works, its response would overwrite any change made by hand. */
    isLocked: showBefore || busy,
  };
}

function useTimetableAiEdit(
  rows: TimetableDraftRow[],
  setRows: (rows: TimetableDraftRow[]) => void,
  subjects: DraftSubject[],
  checkConsent: CheckConsent,
) {
  const [text, setText] = useState('');
  const [last, setLast] = useState<LastEdit | null>(null);
  const [showBefore, setShowBefore] = useState(false);

  const { run, busy, error } = useAction(async () => {
    if (!(await checkConsent())) return;
    const returned = await editTimetableWithAi({ subjects, lessons: rows, instruction: text });
    const merged = mergeAiEditRows(rows, returned);
    setLast({ before: rows, after: merged, unchanged: hasSameLessons(rows, merged) });
    setShowBefore(false);
    setRows(merged);
    setText('');
  });

  function submit(): void {
    if (text.trim() && !busy) void run();
  }

  async function undo(): Promise<void> {
    if (!last) return;
    if (!hasSameLessons(rows, last.after) && !(await askToDropCorrections())) return;
    setRows(last.before);
    setLast(null);
    setShowBefore(false);
  }

  return { text, setText, busy, error, last, showBefore, setShowBefore, submit, undo };
}

function askToDropCorrections(): Promise<boolean> {
  return askToConfirm({
    title: 'KI-Änderung rückgängig machen?',
    text: 'Was du danach selbst geändert hast, geht dabei verloren.',
    confirmLabel: 'Rückgängig machen',
    danger: true,
  });
}
