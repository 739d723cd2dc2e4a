import './quota.css';
import type { ReactNode } from 'react';
import { classNames } from '../kit/classNames.ts';
import { ProgressBar } from '../kit/ProgressBar.tsx';
import { aiQuotaColor } from './quotaColors.ts';

interface QuotaFigureProps {
  figure: ReactNode;
  isUsedUp?: boolean;
  /** What the figure refers to. */
  children?: ReactNode;
}

/** What is left of a limited quota, as a figure over a bar. */
export function QuotaLeft({ percent }: { percent: number }) {
  return (
    <>
      <QuotaFigure figure={`${percent} %`} isUsedUp={percent === 0}>
        übrig
      </QuotaFigure>
      <ProgressBar percent={percent} tone={aiQuotaColor(percent)} label="KI-Kontingent" />
    </>
  );
}

export function QuotaFigure({ figure, isUsedUp, children }: QuotaFigureProps) {
  return (
    <p className="small">
      <b
        className={classNames('font-bold font-display text-2xl', isUsedUp ? 'bad' : 'text-strong')}
      >
        {figure}
      </b>{' '}
      {children}
    </p>
  );
}
