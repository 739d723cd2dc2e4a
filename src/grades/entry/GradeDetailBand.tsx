import { CalendarDays } from 'lucide-react';
import { gradeKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import { GradeBadge } from '#/shell/kit/GradeBadge.tsx';
import { type SheetChip, SheetHeaderBand } from '#/shell/kit/SheetHeaderBand.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { awaitsResult, formatGradeDetailDate } from './gradeTexts.ts';

const PLANNED: SheetChip = { label: 'Geplant' };
const AWAITED: SheetChip = { label: 'Note steht aus', color: 'var(--hue-amber)' };

interface GradeDetailBandProps {
  grade: Grade;
  subject: Subject;
  onClose: () => void;
  onEdit: (initial: Partial<Grade>) => void;
}

export function GradeDetailBand({ grade, subject, onClose, onEdit }: GradeDetailBandProps) {
  const { config } = useGradingSettings();
  const kindLabel = gradeKindLabel(grade.kind, config);
  const chips: SheetChip[] = [
    {
      icon: <SubjectIcon subject={subject} className="" />,
      label: subject.name,
      color: subject.color,
    },
    { icon: <CalendarDays />, label: formatGradeDetailDate(grade.date) },
  ];
  if (grade.isPending) chips.push(awaitsResult(grade) ? AWAITED : PLANNED);

  return (
    <SheetHeaderBand
      tone={subject.color}
      icon={<SubjectIcon subject={subject} className="" />}
      badge={
        grade.isPending ? undefined : (
          <GradeBadge
            value={grade.value}
            system={subject.system}
            tendency={grade.tendency}
            size="lg"
          />
        )
      }
      eyebrow={grade.title && kindLabel}
      title={grade.title || kindLabel}
      chips={chips}
      editLabel="Test bearbeiten"
      onEdit={() => onEdit(grade)}
      onClose={onClose}
    />
  );
}
