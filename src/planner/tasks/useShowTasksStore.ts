import { create } from 'zustand';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';

const SHOW_TASKS_KEY = 'pultino:planen:show_tasks';

interface ShowTasksState {
  showTasks: boolean;
  setShowTasks: (showTasks: boolean) => void;
  toggleShowTasks: () => void;
}

/** Whether the planner shows its tasks column on wide screens; the device remembers it. */
export const useShowTasksStore = create<ShowTasksState>()((set, get) => ({
  showTasks: (readStored(SHOW_TASKS_KEY) ?? 'true') === 'true',
  setShowTasks(showTasks) {
    writeStored(SHOW_TASKS_KEY, String(showTasks));
    set({ showTasks });
  },
  toggleShowTasks: () => get().setShowTasks(!get().showTasks),
}));
