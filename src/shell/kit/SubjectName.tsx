import type { Subject } from '#/data/model/records.ts';

/**
 * For the cells of a timetable: the name in up to two lines, or the short one where a word is wider
 * than the cell.
 */
export function SubjectName({ subject: { name, short } }: { subject: Subject }) {
  if (!short) return <span className="line-clamp-2">{name}</span>;
  return (
    <span className="subject-name">
      <span aria-hidden="true">{short}</span>
      <span>{name}</span>
    </span>
  );
}
