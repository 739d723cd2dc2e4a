import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

export interface PageLayoutProps {
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Right of the title, or below it if they would leave the title no room. */
  actions?: ReactNode;
  children: ReactNode;
  /** Only screen readers get the `title`. Without a `title`, the page needs its own `<h1>`. */
  hideHeader?: boolean;
  /** A pill above the title. */
  eyebrow?: ReactNode;
  /** Hides the eyebrow, but keeps its space. */
  hideEyebrow?: boolean;
  /** Leaves room for the floating navigation bar. */
  topBar?: boolean;
  className?: string;
  contentClassName?: string;
}

export function PageLayout(props: PageLayoutProps) {
  const { hideHeader = false, topBar = true } = props;
  return (
    <div className={classNames('page framed', props.className)}>
      {topBar && <div className="bar-space" />}
      {!hideHeader && <PageHeader {...props} />}
      {hideHeader && props.title && <h1 className="vh">{props.title}</h1>}
      <div
        className={classNames(
          'page-content',
          hideHeader && (topBar ? 'below-bar' : 'below-edge'),
          props.contentClassName,
        )}
      >
        {props.children}
      </div>
    </div>
  );
}

function PageHeader({ title, subtitle, actions, eyebrow, hideEyebrow }: PageLayoutProps) {
  return (
    <header className="page-head">
      <div className="grow">
        <div className="on-page">
          {eyebrow && (
            <span className={classNames('badge eyebrow', hideEyebrow && 'invisible')}>
              {eyebrow}
            </span>
          )}
          <h1 className="hyphens-auto wrap-anywhere">{title}</h1>
          {subtitle && <p>{subtitle}</p>}
        </div>
      </div>
      {actions}
    </header>
  );
}
