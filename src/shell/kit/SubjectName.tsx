import type { Subject } from '#/data/model/records.ts';
import { classNames } from './classNames.ts';

interface SubjectNameProps {
  subject: Pick<Subject, 'name' | 'short'>;
  /** One line instead of two. */
  oneLine?: boolean;
}

/** For a timetable cell, whose width decides whether the full or the short name is shown. */
export function SubjectName({ subject: { name, short }, oneLine = false }: SubjectNameProps) {
  return (
    <span className={classNames('subject-name', oneLine && 'one-line')}>
      <span aria-hidden="true">{short || name}</span>
      <span>{name}</span>
    </span>
  );
}
