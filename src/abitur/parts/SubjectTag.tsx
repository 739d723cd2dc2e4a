import './parts.css';
import { classNames } from '#/shell/kit/classNames.ts';

/** A label behind a subject's name, in the theme's colour for an advanced course. */
export function SubjectTag({ children = 'LK', quiet }: { children?: string; quiet?: boolean }) {
  return <span className={classNames('abitur-tag', quiet && 'abitur-tag-quiet')}>{children}</span>;
}
