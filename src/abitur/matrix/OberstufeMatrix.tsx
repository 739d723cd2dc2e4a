import '../parts/parts.css';
import './matrix.css';
import { useMemo, useState } from 'react';
import type { Term } from '#/data/model/records.ts';
import type { SubjectOrder } from '#/grades/overview/subjectRows.ts';
import { toggleStrike } from '../choices/abiturChanges.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { HalfYearDetailDialog } from './HalfYearDetailDialog.tsx';
import { MatrixFooter } from './MatrixFooter.tsx';
import { MatrixTable } from './MatrixTable.tsx';
import { matrixRows } from './matrixRows.ts';

interface OberstufeMatrixProps {
  sortBy: SubjectOrder;
  onOpenSubject: (subjectId: string, term?: Term) => void;
  onOpenSetup: () => void;
}

/** All half-year results at a glance, and which of them count. */
export function OberstufeMatrix({ sortBy, onOpenSubject, onOpenSetup }: OberstufeMatrixProps) {
  const view = useAbitur();
  const change = useChangeAbitur();
  const rows = useMemo(() => matrixRows(view, sortBy), [view, sortBy]);
  // Only the key is stored: the cell itself changes when the pupil strikes out its result.
  const [openKey, setOpenKey] = useState<string | null>(null);
  const cell = rows.flatMap(({ cells }) => cells).find(({ key }) => key === openKey);

  return (
    <>
      <MatrixTable
        rows={rows}
        year={view.input.year}
        onOpenSubject={onOpenSubject}
        onOpenCell={setOpenKey}
      />
      <MatrixFooter onOpenSetup={onOpenSetup} />
      <HalfYearDetailDialog
        cell={cell}
        onClose={() => setOpenKey(null)}
        onNavigateToSubject={({ subject, term }) => onOpenSubject(subject.id, term)}
        onToggleStrike={({ key }) => void change(toggleStrike(key))}
      />
    </>
  );
}
