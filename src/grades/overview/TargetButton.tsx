import type { ReactNode } from 'react';

interface TargetButtonProps {
  /** Without it, only the text is shown. */
  onClick?: () => void;
  children: ReactNode;
}

/** Shows the Abitur target and opens its dialog. */
export function TargetButton({ onClick, children }: TargetButtonProps) {
  if (!onClick) return <span>{children}</span>;
  return (
    <button type="button" title="Wunschschnitt anpassen" onClick={onClick}>
      {children}
    </button>
  );
}
