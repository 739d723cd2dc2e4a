import { fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { clearStored } from '#/data/device/deviceStorage.ts';
import { useAppStore } from '#/data/store/store.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import { AppleRemindersCard } from './AppleRemindersCard.tsx';
import { followReminders } from './followReminders.ts';
import type { RemindersBatch, RemoteReminder } from './remindersPlugin.ts';
import { getRemindersSyncState, syncAppleReminders } from './remindersSyncService.ts';

const store = useAppStore.getState;
const sync = () => syncAppleReminders(store);
const titles = (list: { title: string }[]) => list.map(({ title }) => title).sort();
const syncBatch = vi.fn<(batch: RemindersBatch) => { reminders?: RemoteReminder[] }>();

let reminders: RemoteReminder[];
let status: string;

function applyBatch({ upsertTasks, deleteReminderIds, tagReminders }: RemindersBatch) {
  reminders = reminders.filter(({ reminderId }) => !deleteReminderIds.includes(reminderId));
  for (const { id, appleReminderId: reminderId = `r-${id}`, updatedAt, ...fields } of upsertTasks) {
    reminders = reminders.filter((reminder) => reminder.reminderId !== reminderId);
    reminders.push({ ...fields, reminderId, pultinoTaskId: id, lastModifiedDate: updatedAt });
  }
  for (const tag of tagReminders) {
    reminders = reminders.map((one) =>
      one.reminderId === tag.reminderId ? { ...one, ...tag } : one,
    );
  }
  return { reminders: structuredClone(reminders) };
}

function addTask(title: string) {
  return store().addTask({ title, kind: 'todo', priority: 1, done: false });
}

beforeEach(async () => {
  reminders = [];
  status = 'granted';
  syncBatch.mockReset().mockImplementation(applyBatch);
  const answerStatus = () => ({ status });
  pretendNativeShell('ios', {
    RemindersPlugin: {
      checkPermissions: answerStatus,
      requestPermissions: answerStatus,
      addListener: () => ({ remove() {} }),
      syncBatch,
    },
  });
  clearStored();
  await startWithYear();
  await store().setSettings({ appleRemindersSync: true });
});
afterEach(() => pretendNativeShell('web'));

test('new entries, changes and deletions are synchronised in both directions', async () => {
  const own = await addTask('Aufsatz');
  const notes = 'S. 88 [pultino:id=old]';
  reminders.push({
    reminderId: 'r',
    title: 'Siri',
    notes,
    dueDate: 5,
    isAllDay: false,
    isCompleted: false,
  });
  await sync();
  const imported = () => store().tasks.find(({ appleReminderId }) => appleReminderId === 'r');
  expect(imported()).toMatchObject({ description: 'S. 88', kind: 'hausaufgabe', reminder: 5 });
  expect(reminders.map(({ pultinoTaskId }) => pultinoTaskId)).toEqual([imported()?.id, own.id]);

  const ticked = { isCompleted: true, completionDate: 7, lastModifiedDate: Date.now() + 60_000 };
  Object.assign(reminders[0], ticked);
  await store().updateTask(own.id, { title: 'Gedicht' });
  await sync();
  expect(imported()).toMatchObject({ done: true, doneAt: 7 });
  expect(titles(reminders)).toEqual(['Gedicht', 'Siri']);

  reminders.shift();
  await store().deleteTask(own.id);
  await sync();
  expect([store().tasks, reminders]).toEqual([[], []]);
});

test('a time set in Apple Reminders is kept until the task is moved to another day in Pultino', async () => {
  const friday = new Date(2026, 9, 9).getTime();
  const saturday = new Date(2026, 9, 10).getTime();
  const { id } = await addTask('Aufsatz');
  await store().updateTask(id, { dueDate: friday });
  await sync();
  const dueDate = new Date(2026, 9, 9, 15).getTime();
  Object.assign(reminders[0], { dueDate, isAllDay: false, lastModifiedDate: Date.now() + 10 });
  await sync();
  await vi.waitFor(() => expect(Date.now()).toBeGreaterThan(reminders[0].lastModifiedDate ?? 0));
  await store().updateTask(id, { title: 'Gedicht' });
  await sync();
  expect(reminders).toMatchObject([{ title: 'Gedicht', dueDate, isAllDay: false }]);

  await store().updateTask(id, { dueDate: saturday });
  await sync();
  expect(reminders).toMatchObject([{ dueDate: saturday, isAllDay: true }]);
});

test('a response without the list of reminders deletes no task', async () => {
  await addTask('Aufsatz');
  await sync();
  syncBatch.mockReturnValueOnce({});
  expect((await sync()).success).toBe(false);
  expect(titles(store().tasks)).toEqual(['Aufsatz']);
});

test('viewing an earlier school year does not change the reminders', async () => {
  await addTask('Aufsatz');
  await sync();
  await db.schoolYears.add({ ...TEST_YEAR, id: 'old', active: false, archived: true });
  await store().viewSchoolYear('old');
  expect((await sync()).success).toBe(false);
  await store().returnToPresent();
  await sync();
  expect([titles(store().tasks), titles(reminders)]).toEqual([['Aufsatz'], ['Aufsatz']]);
  expect(syncBatch.mock.calls.flatMap(([{ deleteReminderIds }]) => deleteReminderIds)).toEqual([]);
});

test('a list that was deleted as a whole is created again', async () => {
  await addTask('Aufsatz');
  await addTask('Gedicht');
  await sync();
  reminders = [];
  await sync();
  expect(titles(store().tasks)).toEqual(['Aufsatz', 'Gedicht']);
  expect(titles(reminders)).toEqual(['Aufsatz', 'Gedicht']);
});

test('a reminder that could not be created is sent again', async () => {
  await addTask('Aufsatz');
  syncBatch.mockReturnValueOnce({ reminders: [] }).mockReturnValueOnce({ reminders: [] });
  await sync();
  await sync();
  expect([titles(store().tasks), titles(reminders)]).toEqual([['Aufsatz'], ['Aufsatz']]);
});

test('a deleted task does not come back from a reminder that has lost its task id', async () => {
  const { id } = await addTask('Aufsatz');
  await sync();
  reminders[0].pultinoTaskId = undefined;
  await store().deleteTask(id);
  await sync();
  expect([store().tasks, reminders]).toEqual([[], []]);
});

test('a task keeps the reminder id that another device has stored in it', async () => {
  const { id } = await addTask('Aufsatz');
  await sync();
  await store().updateTask(id, { appleReminderId: 'theirs' });
  await sync();
  expect(store().tasks[0].appleReminderId).toBe('theirs');
});

test('several requests during a synchronisation start exactly one more', async () => {
  const [, second] = await Promise.all([sync(), sync(), sync()]);
  expect(second).toEqual({ success: false, error: 'Synchronisation läuft bereits' });
  await vi.waitFor(() => expect(getRemindersSyncState().isSyncing).toBe(false));
  expect(syncBatch).toHaveBeenCalledTimes(2);
});

test('a new task is sent to the reminders automatically', async () => {
  const stop = followReminders(useAppStore);
  await vi.waitFor(() => expect(getRemindersSyncState().isSyncing).toBe(false));
  await addTask('Aufsatz');
  await vi.waitFor(() => expect(titles(reminders)).toEqual(['Aufsatz']));
  stop();
});

test('the switch stays off and shows the reason until access is granted', async () => {
  await store().setSettings({ appleRemindersSync: false });
  status = 'denied';
  render(<AppleRemindersCard />);
  fireEvent.click(screen.getByRole('switch'));
  await screen.findByText(/wurde nicht gewährt/);
  expect(store().settings?.appleRemindersSync).toBe(false);

  status = 'granted';
  fireEvent.click(screen.getByRole('switch'));
  await screen.findByRole('button', { name: 'Jetzt synchronisieren' });
  expect(screen.queryByRole('alert')).toBeNull();
});
