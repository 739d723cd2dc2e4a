import type { Subject } from '#/data/model/records.ts';
import { subjectIconComponent } from './subjectIcons.ts';

interface SubjectIconProps {
  subject: Pick<Subject, 'name' | 'icon'>;
  /** Size; defaults to 20 px. */
  className?: string;
  strokeWidth?: number;
}

export function SubjectIcon({
  subject,
  className = 'size-5',
  strokeWidth = 2.25,
}: SubjectIconProps) {
  const Icon = subjectIconComponent(subject);
  return <Icon className={className} strokeWidth={strokeWidth} aria-hidden="true" />;
}
