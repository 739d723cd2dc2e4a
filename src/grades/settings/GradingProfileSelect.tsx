import { useState } from 'react';
import type { GradingProfile } from '#/data/model/records.ts';
import {
  chosenProfile,
  GRADING_PROFILE_PRESETS,
  gradingProfileKey,
  gradingProfileLabel,
  gradingProfileText,
  readRatio,
} from '#/data/subjects/gradingProfiles.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';

interface GradingProfileSelectProps {
  /** Null for several subjects that differ. */
  value: GradingProfile | null;
  onChange: (profile: GradingProfile) => void;
  /** What the text beside it calls usual, so that it can be chosen again. */
  usual?: GradingProfile;
  /** For screen readers; not needed in a `FormField`. */
  label?: string;
  className?: string;
}

/** How large marks count. The last choice asks for a ratio of the pupil's own. */
export function GradingProfileSelect(props: GradingProfileSelectProps) {
  const { value, usual, label, className } = props;
  const [asksRatio, setAsksRatio] = useState(false);
  const key = value ? gradingProfileKey(value) : '';
  const choices = withChoice(withChoice(GRADING_PROFILE_PRESETS, usual), value);

  const onChange = (profile: GradingProfile) => props.onChange(chosenProfile(profile, usual));

  function choose(chosenKey: string) {
    const chosen = choices.find((choice) => gradingProfileKey(choice) === chosenKey);
    if (chosen) onChange(chosen);
    else setAsksRatio(true);
  }

  return (
    <>
      <Select
        className={className}
        aria-label={label}
        emptyLabel={value ? undefined : 'je nach Fach'}
        options={[
          ...choices.map((choice) => ({
            id: gradingProfileKey(choice),
            name: gradingProfileLabel(choice),
          })),
          { id: 'own', name: 'anderes Verhältnis …' },
        ]}
        value={key}
        onChange={choose}
      />
      <RatioDialog open={asksRatio} onClose={() => setAsksRatio(false)} onChoose={onChange} />
    </>
  );
}

function withChoice(choices: GradingProfile[], profile?: GradingProfile | null): GradingProfile[] {
  if (!profile) return choices;
  const key = gradingProfileKey(profile);
  return choices.some((choice) => gradingProfileKey(choice) === key)
    ? choices
    : [profile, ...choices];
}

function RatioDialog(props: DialogProps & { onChoose: (profile: GradingProfile) => void }) {
  const { open, onClose, onChoose } = props;
  const [text, setText] = useState('');
  const profile = readRatio(text);

  function save() {
    if (!profile) return;
    onChoose(profile);
    onClose();
  }

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Eigenes Verhältnis"
      onSave={save}
      saveDisabled={!profile}
    >
      <TextField
        label="Große Noten : weitere Noten"
        autoFocus
        placeholder="z. B. 40:60"
        hint={
          profile
            ? `Große Noten zählen ${gradingProfileText(profile)}.`
            : 'Zuerst die großen Noten, also 1:2, wenn die weiteren zusammen doppelt zählen.'
        }
        value={text}
        onChange={setText}
      />
    </ModalDialog>
  );
}
