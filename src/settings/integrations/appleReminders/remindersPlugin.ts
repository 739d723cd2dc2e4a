import { isIos, nativePlugin } from '#/data/device/platform.ts';

export const REMINDERS_PLUGIN = 'RemindersPlugin';

export interface RemoteReminder {
  /** Must be the same on all of the pupil's devices, because they share the task that stores it. */
  reminderId: string;
  /** The id of the task that belongs to the reminder. */
  pultinoTaskId?: string;
  title: string;
  /** May contain the task's id as `[pultino:id=…]`. */
  notes?: string;
  dueDate?: number;
  isAllDay: boolean;
  isCompleted: boolean;
  completionDate?: number;
  lastModifiedDate?: number;
}

export interface ReminderUpsert
  extends Pick<RemoteReminder, 'title' | 'notes' | 'dueDate' | 'isAllDay' | 'isCompleted'> {
  /** The id of the task. */
  id: string;
  /** When absent, the plugin creates a reminder. */
  appleReminderId?: string;
  updatedAt: number;
}

export interface TagRequest {
  reminderId: string;
  pultinoTaskId: string;
}

export interface RemindersBatch {
  upsertTasks: ReminderUpsert[];
  deleteReminderIds: string[];
  tagReminders: TagRequest[];
}

interface RemindersPlugin {
  checkPermissions(): Promise<{ status: string }>;
  requestPermissions(): Promise<{ status: string }>;
  syncBatch(batch: RemindersBatch): Promise<{ reminders?: RemoteReminder[] }>;
}

export function checkRemindersPermission(): Promise<string> {
  return askPermission('checkPermissions', 'prompt');
}

export function requestRemindersPermission(): Promise<string> {
  return askPermission('requestPermissions', 'denied');
}

/** Returns the reminders after the batch, if the plugin reports them. An empty batch only reads. */
export async function sendBatch(batch: RemindersBatch): Promise<RemoteReminder[] | undefined> {
  return (await nativePlugin<RemindersPlugin>(REMINDERS_PLUGIN)?.syncBatch(batch))?.reminders;
}

async function askPermission(method: 'checkPermissions' | 'requestPermissions', onFailure: string) {
  if (!isIos()) return 'denied';
  try {
    return (await nativePlugin<RemindersPlugin>(REMINDERS_PLUGIN)?.[method]())?.status ?? onFailure;
  } catch (error) {
    console.warn(`[AppleReminders] ${method} fehlgeschlagen:`, error);
    return onFailure;
  }
}
