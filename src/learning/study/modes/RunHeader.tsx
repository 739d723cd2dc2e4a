import type { ReactNode } from 'react';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';

/** The row above every mode, with the close button at its end. */
export function RunHeader({ children, onClose }: { children: ReactNode; onClose: () => void }) {
  return (
    <div className="study-steps num">
      {children}
      <button type="button" className="chip" title="Lernen beenden" onClick={onClose}>
        Beenden
      </button>
    </div>
  );
}

/** `index` counts from 0. */
export function CardProgress({ index, total }: { index: number; total: number }) {
  return (
    <>
      <ProgressBar percent={(index / total) * 100} label="Fortschritt" className="flex-1" />
      <span>
        {index + 1}/{total}
      </span>
    </>
  );
}
