import { CalendarDays } from 'lucide-react';
import type { Grade, Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { gradeColor } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { DetailHeaderActions } from '#/shell/entry/DetailHeader.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { gradeKindLabel } from '../rules/gradeKinds.ts';
import { awaitsResult, formatGradeDetailDate } from './gradeTexts.ts';

export interface GradeDetailBandProps {
  grade: Grade;
  subject: Subject;
  onClose: () => void;
  onEdit: (initial: Partial<Grade>) => void;
}

/** The head of the sheet, in the subject's colour. */
export function GradeDetailBand({ grade, subject, onClose, onEdit }: GradeDetailBandProps) {
  const config = useAppStore((state) => state.settings?.gradingConfig);
  const kindLabel = gradeKindLabel(grade.kind, config);
  const value = gradeScale(subject.system).formatValue(grade.value);
  const deleting = useAction(async () => {
    await useAppStore.getState().deleteGrade(grade.id);
    onClose();
  });

  function confirmDelete() {
    // An announced test has no value to be called by.
    const name = grade.title || (grade.isPending ? kindLabel : value);
    if (confirm(`Note „${name}" wirklich löschen?`)) deleting.run();
  }

  return (
    <div className="grade-band tone" style={{ '--tone': subject.color }}>
      <div className="top">
        <SubjectIcon subject={subject} />
        <span className="cut grow">{subject.name}</span>
        <DetailHeaderActions
          entryName="Test"
          onEdit={() => onEdit(grade)}
          onDelete={confirmDelete}
          onClose={onClose}
        />
      </div>
      <div className="name">
        {!grade.isPending && (
          <span
            className="value tone"
            style={{ '--tone': gradeColor(grade.value, subject.system) }}
          >
            {value}
            {grade.tendency && <small>{grade.tendency === '-' ? '−' : '+'}</small>}
          </span>
        )}
        <div className="grow">
          <h2>{grade.title || kindLabel}</h2>
          {grade.title && <span className="small">{kindLabel}</span>}
        </div>
      </div>
      <p className="small">
        <CalendarDays aria-hidden="true" />
        {formatGradeDetailDate(grade.date)}
        {grade.isPending && (
          <Badge tone={awaitsResult(grade) ? 'var(--hue-amber)' : undefined}>
            {awaitsResult(grade) ? 'Note steht aus' : 'Geplant'}
          </Badge>
        )}
      </p>
    </div>
  );
}
