import { useState } from 'react';
import type { DraftSubject } from '#/data/timetable/timetableDraft.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { editTimetableWithAi } from './aiTimetableService.ts';
import { hasSameLessons, mergeAiEditRows, type TimetableDraftRow } from './draftRows.ts';

export type DraftReview = ReturnType<typeof useTimetableDraft>;
export type TimetableAiEdit = ReturnType<typeof useTimetableAiEdit>;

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
  const [last, setLast] = useState<{ before: TimetableDraftRow[]; unchanged: boolean } | null>(
    null,
  );
  const [showBefore, setShowBefore] = useState(false);

  const { run, busy, error } = useAction(async () => {
    if (!(await checkConsent())) return;
    const returned = await editTimetableWithAi({ subjects, lessons: rows, instruction: text });
    const merged = mergeAiEditRows(rows, returned);
    setLast({ before: rows, unchanged: hasSameLessons(rows, merged) });
    setShowBefore(false);
    setRows(merged);
    setText('');
  });

  function submit(): void {
    if (text.trim() && !busy) void run();
  }

  function undo(): void {
    if (last) setRows(last.before);
    setLast(null);
    setShowBefore(false);
  }

  return { text, setText, busy, error, last, showBefore, setShowBefore, submit, undo };
}
