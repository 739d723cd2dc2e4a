import type { GradingProfile } from '#/data/model/records.ts';
import {
  GRADING_PROFILE_PRESETS,
  gradingProfileKey,
  gradingProfileLabel,
} from '#/data/subjects/gradingProfiles.ts';
import { Select } from '#/shell/kit/Select.tsx';

const PRESETS = GRADING_PROFILE_PRESETS.map(({ label, profile }) => ({
  id: gradingProfileKey(profile),
  name: label,
  profile,
}));

interface GradingProfileSelectProps {
  /** Null for several subjects that differ. */
  value: GradingProfile | null;
  onChange: (profile: GradingProfile) => void;
  /** For screen readers. */
  label: string;
}

export function GradingProfileSelect(props: GradingProfileSelectProps) {
  const { value, onChange, label } = props;
  const key = value ? gradingProfileKey(value) : '';
  const isOwn = value !== null && !PRESETS.some(({ id }) => id === key);

  function choose(chosenKey: string) {
    const preset = PRESETS.find(({ id }) => id === chosenKey);
    if (preset) onChange(preset.profile);
  }

  return (
    <Select
      className="profile-select"
      aria-label={label}
      emptyLabel={value ? undefined : 'Gemischt'}
      options={isOwn ? [{ id: key, name: gradingProfileLabel(value) }, ...PRESETS] : PRESETS}
      value={key}
      onChange={choose}
    />
  );
}
