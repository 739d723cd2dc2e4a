import { now } from '#/data/base/clock.ts';
import { createQueue } from '#/data/base/inOrder.ts';
import type { FocusTimerState } from '#/data/device/focusTimerState.ts';
import {
  ensureNotificationChannel,
  localNotifications,
  notificationIdForKey,
  toLocalNotification,
} from '#/data/services/localNotificationService.ts';
import { focusPhaseEnd } from './timerRun.ts';

/** All notifications share one id, so that each replaces the one before. */
const FOCUS_PHASE_END_KEY = 'focus-phase-end';
const FOCUS_PHASE_END_NOTIFICATION_ID = notificationIdForKey(FOCUS_PHASE_END_KEY);

const MIN_LEAD_MS = 1000;

/** Sends changes one after another, so that a quick pause does not overtake the start. */
const inTurn = createQueue();

export function syncFocusPhaseEndNotification(state: FocusTimerState): void {
  if (!localNotifications()) return;
  const at = focusPhaseEnd(state);
  inTurn(() =>
    at === null || at <= now() + MIN_LEAD_MS
      ? cancelFocusPhaseEndNotification()
      : scheduleFocusPhaseEndNotification(at, state.phase === 'focus'),
  ).catch((error) => console.warn('syncFocusPhaseEndNotification error:', error));
}

async function scheduleFocusPhaseEndNotification(at: number, focusEnding: boolean): Promise<void> {
  await ensureNotificationChannel();
  const content = {
    key: FOCUS_PHASE_END_KEY,
    title: focusEnding ? 'Fokusphase vorbei' : 'Pause vorbei',
    body: focusEnding
      ? 'Zeit für eine Pause – gut gemacht.'
      : 'Weiter geht’s – zurück in den Fokus.',
    url: '/lernen/fokus',
  };
  await localNotifications()?.schedule({
    notifications: [toLocalNotification(content, { at: new Date(at) })],
  });
}

async function cancelFocusPhaseEndNotification(): Promise<void> {
  await localNotifications()?.cancel({ notifications: [{ id: FOCUS_PHASE_END_NOTIFICATION_ID }] });
}
