import * as v from 'valibot';
import { readStoredJson, writeStoredJson } from '#/data/device/deviceStorage.ts';
import { REMEMBERED_MS } from '#/data/reminders/recordReminders.ts';

const MANAGED_IDS_KEY = 'merkheft.localNotif.managedIds';
const TRIGGER_TIMES_KEY = 'merkheft.localNotif.triggerTimes';

const ManagedIds = v.fallback(v.array(v.number()), []);
const TriggerTimes = v.fallback(v.array(v.tuple([v.number(), v.number()])), []);

/** The ids of the notifications that were scheduled last. */
export function readManagedIds(): number[] {
  return v.parse(ManagedIds, readStoredJson(MANAGED_IDS_KEY));
}

/** The trigger times, by notification id, that have recently passed: these were delivered. */
export function readDelivered(now: number): Map<number, number> {
  const times = v.parse(TriggerTimes, readStoredJson(TRIGGER_TIMES_KEY));
  return new Map(times.filter(([, time]) => time <= now && time > now - REMEMBERED_MS));
}

/** `triggerTimes`: delivered and planned reminders by notification id, without those of lessons. */
export function storeScheduled(managedIds: number[], triggerTimes: Map<number, number>): void {
  writeStoredJson(MANAGED_IDS_KEY, managedIds);
  writeStoredJson(TRIGGER_TIMES_KEY, [...triggerTimes]);
}
