import { create } from 'zustand';
import { readStored, removeStored, writeStored } from '#/data/device/deviceStorage.ts';

const HELP_HINT_KEY = 'pultino:help_hint';

interface HelpHintState {
  isShown: boolean;
  show: () => void;
  close: () => void;
}

/**
 * Whether `HelpHint` is shown. Only this device remembers it, and not for which line: nobody else
 * may learn from it that a line sounded like a call for help.
 */
export const useHelpHint = create<HelpHintState>()((set) => ({
  isShown: readStored(HELP_HINT_KEY) !== null,
  show() {
    writeStored(HELP_HINT_KEY, '1');
    set({ isShown: true });
  },
  close() {
    removeStored(HELP_HINT_KEY);
    set({ isShown: false });
  },
}));
