interface SwitchButtonProps {
  on: boolean;
  onChange: (on: boolean) => void;
  disabled?: boolean;
  /** The accessible name. */
  label: string;
}

/** The switch for entries, posts and study sessions; settings use `ToggleSwitch`. */
export function SwitchButton({ on, onChange, disabled = false, label }: SwitchButtonProps) {
  return (
    <button
      type="button"
      className="switch"
      aria-pressed={on}
      aria-label={label}
      disabled={disabled}
      onClick={() => onChange(!on)}
    />
  );
}
