import { Hourglass, type LucideIcon, Repeat, Timer } from 'lucide-react';
import type { FocusMode } from '#/data/model/records.ts';

export const FOCUS_MODE_ICONS: Record<FocusMode, LucideIcon> = {
  pomodoro: Repeat,
  timer: Hourglass,
  stopwatch: Timer,
};
