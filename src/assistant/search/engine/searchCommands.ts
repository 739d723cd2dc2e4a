import {
  type FocusTimerState,
  hasFocusRun,
  resetFocusTimerRun,
} from '#/data/device/focusTimerState.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { splitWords, wordSet, wordTable } from '../../language/words.ts';
import type { SearchResult } from './searchResult.ts';

type Theme = AppSettings['theme'];
type CommandSettings = Pick<AppSettings, 'theme' | 'confettiOnGood'>;

export interface TimerCommand {
  mode: 'pomodoro' | 'timer';
  /** Null keeps the pupil's own length. */
  minutes: number | null;
}

export interface CommandContext {
  settings: CommandSettings;
  setSettings: (patch: Partial<CommandSettings>) => Promise<void>;
  startTimer: (command: TimerCommand) => void;
}

const THEME_COMMAND_WORDS = wordTable<Theme>([
  ['dark', 'dunkel dunkelmodus nachtmodus dark'],
  ['light', 'hell hellmodus light'],
  ['auto', 'automatisch'],
]);

const THEME_LABELS: Record<Theme, string> = {
  dark: 'Dunkles Design',
  light: 'Helles Design',
  auto: 'Design automatisch',
};

const TIMER_WORDS = wordSet('timer fokus pomodoro');
const LONGEST_TIMER_MIN = 240;

export function searchCommands(text: string, context: CommandContext): SearchResult[] {
  const words = splitWords(text.toLowerCase());
  return [themeCommand, confettiCommand, timerCommand].flatMap(
    (find) => find(words, context) ?? [],
  );
}

/**
 * The timer after the command. A run that has already begun is not changed, even if it is paused.
 */
export function commandedTimer(
  state: FocusTimerState,
  { mode, minutes }: TimerCommand,
  time: number,
): FocusTimerState {
  if (hasFocusRun(state)) return state;
  const length = mode === 'pomodoro' ? 'pomoFocusMin' : 'timerMin';
  return {
    ...resetFocusTimerRun(state),
    mode,
    [length]: minutes ?? state[length],
    subjectId: undefined,
    gradeId: undefined,
    running: true,
    segStart: time,
    sessionStart: time,
  };
}

function themeCommand(
  words: string[],
  { settings, setSettings }: CommandContext,
): SearchResult | null {
  const theme = words.map((word) => THEME_COMMAND_WORDS.get(word)).find(Boolean);
  if (!theme || theme === settings.theme) return null;
  return {
    id: `cmd-theme-${theme}`,
    kind: 'Befehl',
    label: THEME_LABELS[theme],
    detail: 'sofort umschalten',
    run: () => setSettings({ theme }),
  };
}

function confettiCommand(
  words: string[],
  { settings, setSettings }: CommandContext,
): SearchResult | null {
  if (!words.includes('konfetti')) return null;
  return {
    id: 'cmd-konfetti',
    kind: 'Befehl',
    label: settings.confettiOnGood ? 'Konfetti ausschalten' : 'Konfetti einschalten',
    detail: 'bei guten Noten',
    run: () => setSettings({ confettiOnGood: !settings.confettiOnGood }),
  };
}

function timerCommand(words: string[], { startTimer }: CommandContext): SearchResult | null {
  if (!words.some((word) => TIMER_WORDS.has(word))) return null;
  const row = {
    id: 'cmd-timer',
    kind: 'Befehl',
    detail: 'Lernen',
    target: '/lernen/fokus',
  } as const;
  const minutes = parseTimerMinutes(words);
  if (words.includes('pomodoro')) {
    return {
      ...row,
      label: 'Pomodoro starten',
      run: () => startTimer({ mode: 'pomodoro', minutes }),
    };
  }
  if (minutes === null) return { ...row, label: 'Fokus-Timer öffnen' };
  return {
    ...row,
    label: `Timer über ${minutes} Minuten starten`,
    run: () => startTimer({ mode: 'timer', minutes }),
  };
}

function parseTimerMinutes(words: string[]): number | null {
  const numbers = words.map((word) => Number(/^(\d{1,3})(?:min|m|minuten)?$/.exec(word)?.[1]));
  return numbers.find((minutes) => minutes >= 1 && minutes <= LONGEST_TIMER_MIN) ?? null;
}
