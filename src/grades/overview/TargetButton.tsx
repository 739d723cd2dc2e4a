import type { ReactNode } from 'react';

interface TargetButtonProps {
  onClick: () => void;
  children: ReactNode;
}

/** Shows the Abitur target and opens its dialog. */
export function TargetButton({ onClick, children }: TargetButtonProps) {
  return (
    <button type="button" title="Wunschschnitt anpassen" onClick={onClick}>
      {children}
    </button>
  );
}
