import type { GradingProfile } from '#/data/model/records.ts';
import {
  GRADING_PROFILE_PRESETS,
  gradingProfileKey,
  gradingProfileLabel,
} from '#/data/subjects/gradingProfiles.ts';

const PRESETS = GRADING_PROFILE_PRESETS.map(({ label, profile }) => ({
  key: gradingProfileKey(profile),
  label,
  profile,
}));

interface GradingProfileSelectProps {
  /** Null when several subjects differ. */
  value: GradingProfile | null;
  onChange: (profile: GradingProfile) => void;
  /** Shown while there is no value. */
  emptyLabel?: string;
  /** For screen readers. */
  label: string;
}

export function GradingProfileSelect(props: GradingProfileSelectProps) {
  const { value, onChange, emptyLabel = '– wählen –', label } = props;
  const key = value ? gradingProfileKey(value) : '';
  const isOwn = value !== null && !PRESETS.some((preset) => preset.key === key);

  function choose(chosenKey: string) {
    const preset = PRESETS.find((other) => other.key === chosenKey);
    if (preset) onChange(preset.profile);
  }

  return (
    <select
      className="input profile-select"
      aria-label={label}
      value={key}
      onChange={(event) => choose(event.target.value)}
    >
      {!value && <option value="">{emptyLabel}</option>}
      {isOwn && <option value={key}>{gradingProfileLabel(value)}</option>}
      {PRESETS.map((preset) => (
        <option key={preset.key} value={preset.key}>
          {preset.label}
        </option>
      ))}
    </select>
  );
}
