import type { Subject } from '#/data/model/records.ts';
import { classNames } from './classNames.ts';

interface SubjectNameProps {
  subject: Pick<Subject, 'name' | 'short'>;
  /** One line instead of two. A wide cell then shows the beginning of a name that is too long. */
  oneLine?: boolean;
}

/** For a timetable cell. The style sheet shows the short name where the full one does not fit. */
export function SubjectName({ subject: { name, short }, oneLine = false }: SubjectNameProps) {
  return (
    <span className={classNames('subject-name', oneLine && 'one-line')}>
      <span aria-hidden="true">{short || name}</span>
      <span>{name}</span>
    </span>
  );
}
