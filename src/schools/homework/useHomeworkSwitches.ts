import { toggleInList } from '#/data/base/toggleInList.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { HiddenFromKey, HomeworkSwitch } from './homeworkSwitches.ts';

export function useHomeworkSwitches() {
  const settings = useAppStore((state) => state.settings ?? DEFAULT_SETTINGS);
  return { settings, switchReceiving, switchSharing };
}

/** Changes which homework the pupil receives. The planner shows the effect at once. */
async function switchReceiving(change: HomeworkSwitch): Promise<void> {
  const { settings, setSettings, refreshFriendTasks } = useAppStore.getState();
  if (settings) await setSettings(change(settings));
  await refreshFriendTasks();
}

/** Changes whether a person sees the pupil's homework, from the next published task on. */
async function switchSharing(key: HiddenFromKey, userId: string): Promise<void> {
  const { settings, setSettings } = useAppStore.getState();
  await setSettings({ [key]: toggleInList(settings?.[key] ?? [], userId) });
}
