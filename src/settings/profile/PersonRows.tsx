import { useAppStore } from '#/data/store/store.ts';
import { useDraft } from '#/shell/hooks/useDraft.ts';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { ProfilePhotoPicker } from '#/social/profile/ProfilePhotoPicker.tsx';

/** Picture and name. */
export function PersonRows() {
  const name = useAppStore((state) => state.settings?.name ?? '');
  const avatarUrl = useAppStore((state) => state.settings?.avatarUrl);
  const setSettings = useAppStore((state) => state.setSettings);
  const draft = useDraft(name, (text) => void setSettings({ name: text.trim() || undefined }));

  return (
    <>
      <SettingsRow label="Profilbild" hint="Erscheint auf deinem Profil und bei deinen Freunden.">
        <ProfilePhotoPicker
          value={avatarUrl}
          onChange={(picture) => void setSettings({ avatarUrl: picture })}
          name={draft.value}
        />
      </SettingsRow>
      <SettingsRow label="Name" hint="Für die Begrüßung auf der Seite „Heute“.">
        <input
          {...draft}
          className="input"
          aria-label="Name"
          placeholder="Dein Name"
          autoComplete="given-name"
        />
      </SettingsRow>
    </>
  );
}
