import { useMemo, useState } from 'react';
import { newId } from '#/data/base/newId.ts';
import type { LessonSlot } from '../editor/lessonTimes.ts';
import { TimetableWeekGrid } from '../editor/TimetableWeekGrid.tsx';
import { draftRowsToGridEntries, type TimetableDraftRow, withDraftRow } from './draftRows.ts';
import { LessonRowEditor } from './LessonRowEditor.tsx';
import { TimetableAiEditField } from './TimetableAiEditField.tsx';
import type { DraftReview } from './useTimetableDraft.ts';

/** A draft in the week grid, to be corrected by hand or by the AI. */
export function DraftGrid({ draft }: { draft: DraftReview }) {
  const { rows, shownRows, subjects, isLocked } = draft;
  const entries = useMemo(() => draftRowsToGridEntries(shownRows, subjects), [shownRows, subjects]);
  const [editedRow, setEditedRow] = useState<TimetableDraftRow | null>(null);

  function openRow(rid: string) {
    if (!isLocked) setEditedRow(rows.find((row) => row.rid === rid) ?? null);
  }

  function openNewRow(slot: LessonSlot) {
    const subjectName = subjects[0]?.name ?? '';
    if (!isLocked) setEditedRow({ ...slot, rid: `neu-${newId()}`, subjectName });
  }

  function finish(changed: TimetableDraftRow[]) {
    draft.setRows(changed);
    setEditedRow(null);
  }

  return (
    <div className="flex min-w-0 flex-col gap-3">
      <TimetableWeekGrid
        compact
        entries={entries}
        onEntryClick={({ id }) => openRow(id)}
        onEmptyClick={openNewRow}
      />
      <TimetableAiEditField aiEdit={draft.aiEdit} />
      <LessonRowEditor
        row={editedRow}
        isNew={!rows.some(({ rid }) => rid === editedRow?.rid)}
        subjects={subjects}
        onSave={(row) => finish(withDraftRow(rows, row))}
        onDelete={(rid) => finish(rows.filter((row) => row.rid !== rid))}
        onClose={() => setEditedRow(null)}
      />
    </div>
  );
}
