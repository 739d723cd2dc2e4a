import { getOrCreateMyProfile } from '#/data/services/profileService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';

export const NAME_MAX = 40;

export async function saveName(name: string): Promise<void> {
  const { setMyProfile, setSettings } = useAppStore.getState();
  const profile = await getOrCreateMyProfile(name);
  await setSettings({ name });
  // Not before `setSettings`, or `loadFriends` could copy the old name from there to the profile.
  setMyProfile(profile);
}

/**
 * Call this before a friend request is sent. Asks only before the first one, and only for a missing
 * name. Returns the pupil's name, which a setup knows before it is in the settings.
 */
export async function askForName(known = useAppStore.getState().settings?.name ?? '') {
  const { authUser, friends, outgoingRequests } = useAppStore.getState();
  const isFirst = friends.length + outgoingRequests.length === 0;
  if (!authUser || !isFirst || known.trim()) return known;

  let name = '';
  const isEntered = await askToConfirm({
    title: 'Wie heißt du?',
    text: (
      <TextField
        label="Name"
        hint="Ohne Namen steht bei deiner Anfrage nur „Anonym“."
        maxLength={NAME_MAX}
        onChange={(text) => {
          name = text.trim();
        }}
      />
    ),
    confirmLabel: 'Weiter',
    cancelLabel: 'Ohne Namen',
  });
  if (!isEntered || !name) return known;
  await saveName(name);
  return name;
}
