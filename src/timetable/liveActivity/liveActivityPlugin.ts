import { now } from '#/data/base/clock.ts';
import { isNativeApp, nativePlugin } from '#/data/device/platform.ts';
import { demoLiveActivityDay, type LiveActivityDay } from './liveActivityDays.ts';

export const LIVE_ACTIVITY_PLUGIN = 'LiveActivityPlugin';

/** The app's own native plugin, which shows the lessons on the lock screen. */
interface LiveActivityPlugin {
  isSupported(): Promise<{ available: boolean; enabled: boolean; reason?: string }>;
  /** `activityId` is set if an activity is running after the call. */
  syncSchedule(options: { days: LiveActivityDay[] }): Promise<{ activityId?: string }>;
  startActivity(options: { day: LiveActivityDay }): Promise<unknown>;
  endActivity(): Promise<unknown>;
  getPushTokens(): Promise<{
    pushToStartToken?: string;
    environment: string;
    osMajor: number;
    activities: { dayId: string }[];
  }>;
}

export interface LiveActivitySupport {
  available: boolean;
  enabledBySystem: boolean;
  reason?: 'web' | 'ios-version' | 'system-disabled';
}

export function liveActivityPlugin(): LiveActivityPlugin | null {
  return nativePlugin<LiveActivityPlugin>(LIVE_ACTIVITY_PLUGIN);
}

export async function getLiveActivitySupport(): Promise<LiveActivitySupport> {
  if (!isNativeApp()) return { available: false, enabledBySystem: false, reason: 'web' };
  const answer = await liveActivityPlugin()
    ?.isSupported()
    .catch(() => null);
  if (!answer) return { available: false, enabledBySystem: false, reason: 'ios-version' };

  const support = { available: answer.available, enabledBySystem: answer.enabled };
  if (answer.reason === 'ios-version') return { ...support, reason: 'ios-version' };
  return answer.enabled ? support : { ...support, reason: 'system-disabled' };
}

export async function endLessonActivity(): Promise<void> {
  await liveActivityPlugin()
    ?.endActivity()
    .catch((error) => console.warn('endLessonActivity error:', error));
}

export async function startLiveActivityDemo(): Promise<void> {
  await liveActivityPlugin()
    ?.startActivity({ day: demoLiveActivityDay(now()) })
    .catch((error) => console.warn('startLiveActivityDemo error:', error));
}
