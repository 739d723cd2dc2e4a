import './parts.css';
import { classNames } from '#/shell/kit/classNames.ts';

export function SubjectTag({ children = 'LK', quiet }: { children?: string; quiet?: boolean }) {
  return <span className={classNames('abitur-tag', quiet && 'abitur-tag-quiet')}>{children}</span>;
}
