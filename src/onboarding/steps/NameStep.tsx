import { FormField } from '#/shell/kit/FormField.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { ProfilePhotoPicker } from '#/social/profile/ProfilePhotoPicker.tsx';

interface NameStepProps {
  name: string;
  setName: (name: string) => void;
  /** A data URL, the address of the uploaded picture, or empty. */
  avatar: string;
  setAvatar: (avatar: string) => void;
  next: () => void;
}

export function NameStep({ name, setName, avatar, setAvatar, next }: NameStepProps) {
  return (
    <SetupScreen
      title={
        <>
          Wie <Marked>heißt</Marked> du?
        </>
      }
      sub="So begrüßt dich die App. Name und Bild sind freiwillig und jederzeit änderbar."
      footer={<SetupFooter next={next} label={name.trim() ? 'Weiter' : 'Ohne Namen weiter'} />}
    >
      <div className="grid gap-3.5">
        <TextField
          label="Vorname"
          placeholder="Dein Name"
          autoComplete="given-name"
          autoFocus
          maxLength={40}
          enterKeyHint="next"
          value={name}
          onChange={setName}
          onKeyDown={({ key }) => key === 'Enter' && next()}
        />
        <FormField label="Profilbild">
          <ProfilePhotoPicker
            value={avatar || undefined}
            onChange={(picture) => setAvatar(picture ?? '')}
            name={name}
            size="size-19 bg-accent-soft bg-none font-display text-[1.75rem] text-accent-text"
          />
        </FormField>
      </div>
    </SetupScreen>
  );
}
