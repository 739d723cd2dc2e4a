import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { type SheetChip, SheetHeaderBand } from '../kit/SheetHeaderBand.tsx';
import { SubjectIcon } from '../kit/SubjectIcon.tsx';
import { NO_SUBJECT_COLOR } from './entryColors.ts';

interface DetailHeaderProps {
  kindLabel: string;
  kindIcon: ReactNode;
  subject?: Subject;
  title: string;
  status?: SheetChip;
  done?: boolean;
  onEdit?: () => void;
  onClose: () => void;
}

/** The band of an entry's detail sheet: what kind of entry it is, its title, state and subject. */
export function DetailHeader(props: DetailHeaderProps) {
  const { kindLabel, kindIcon, subject, title, status, done, onEdit, onClose } = props;
  const subjectChip = subject && {
    icon: <SubjectIcon subject={subject} className="" />,
    label: subject.name,
    color: subject.color,
  };
  return (
    <SheetHeaderBand
      tone={subject?.color ?? NO_SUBJECT_COLOR}
      icon={kindIcon}
      eyebrow={kindLabel}
      title={title}
      strike={done}
      chips={[status, subjectChip].filter((chip) => chip !== undefined)}
      onEdit={onEdit}
      onClose={onClose}
    />
  );
}
