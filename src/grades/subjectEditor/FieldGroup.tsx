import { type ReactNode, useId } from 'react';

interface FieldGroupProps {
  label: ReactNode;
  children: ReactNode;
}

/** A label over several controls that belong together. */
export function FieldGroup({ label, children }: FieldGroupProps) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would be as wide as its scrolling rows
    <div className="field" role="group" aria-labelledby={id}>
      <span className="lab" id={id}>
        {label}
      </span>
      {children}
    </div>
  );
}
