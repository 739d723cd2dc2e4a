import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { call, createPupils, invoke, type Pupil, type Pupils } from './testing/pupils.ts';
import { startTestBackend, type TestBackend } from './testing/startTestBackend.ts';

/** The Monday after the change to summer time. */
const DAY = '2027-03-29';
const DAY_MS = Date.parse('2027-03-29T00:00:00+02:00');
const SWITCH_ON = { p_enable: true, p_accept_terms: true };

let backend: TestBackend;
let pupils: Pupils;
let anna: Pupil;

beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(() => backend.close());

beforeEach(async () => {
  await backend.reset();
  pupils = await createPupils(backend);
  anna = pupils.anna;
  await backend.sql(`insert into substitution_settings (user_id, released)
    values ('${anna.id}', true), ('${pupils.ben.id}', true)`);
  const [{ year }] = await backend.sql(
    `select selected_school_year_id as year from school_selections where user_id = '${anna.id}'`,
  );
  await store('subjects', { id: 'maths', name: 'Mathe', schoolYearId: year });
  await store('lessons', { id: 'first', subjectId: 'maths', schoolYearId: year });
  await store('lessons', { id: 'second', subjectId: 'art', schoolYearId: year });
});

async function store(table: string, data: { id: string; [field: string]: unknown }) {
  await anna.client.from(table).upsert({ id: data.id, user_id: anna.id, data }).throwOnError();
}

const update = (args: object, pupil = anna) => call(pupil, 'dsb_update_my_settings', args);

/** Returns Anna's lesson changes afterwards. */
async function applyPlan(changes: object[]) {
  await backend.sql(
    `select apply_substitutions('${anna.id}', '${DAY}', '${JSON.stringify(changes)}')`,
  );
  return storedChanges();
}

async function storedChanges() {
  const rows = await backend.sql<{ data: { id: string; updatedAt: number } }>(
    `select data from lesson_changes order by data ->> 'lessonId'`,
  );
  return rows.map(({ data }) => data);
}

test('the status of the substitution plan counts classes and lessons of the selected year', async () => {
  expect(await call(anna, 'dsb_my_status')).toMatchObject({
    schule: { hat_vertretungsplan: true },
    freigegeben: true,
    eingeschaltet: false,
    checkliste: {
      kurse: { noetig: false, erfuellt: false },
      klasse: { noetig: true, erfuellt: true, anzahl: 1 },
      stunden: { noetig: true, erfuellt: true, anzahl: 2 },
    },
    faecher: [{ id: 'maths', name: 'Mathe' }],
  });
});

test('the substitution plan can be switched on only once it is released, the prerequisites are met and the notice is accepted', async () => {
  await expect(update(SWITCH_ON, pupils.cem)).rejects.toThrow('noch nicht verfügbar');
  await expect(update(SWITCH_ON, pupils.ben)).rejects.toThrow('Voraussetzungen');
  await expect(update({ p_enable: true })).rejects.toThrow('Hinweis');
  expect(await update(SWITCH_ON)).toMatchObject({ eingeschaltet: true });
});

test('only known kinds of lesson changes can be hidden', async () => {
  await expect(update({ ...SWITCH_ON, p_hidden_kinds: ['x'] })).rejects.toThrow('Auswahl');
});

test('null keeps the sport group, and an empty text removes it', async () => {
  await update({ p_sport_group: 'w' });
  expect(await update({ p_sport_group: null })).toMatchObject({ sportgruppe: 'w' });
  expect(await update({ p_sport_group: '' })).toMatchObject({ sportgruppe: null });
});

test('a newer substitution plan updates the lesson changes of the last one, and deletes those that it no longer contains', async () => {
  const cancelled = { lessonId: 'first', kind: 'entfall' };
  expect(await applyPlan([cancelled]), 'while switched off').toEqual([]);
  await update(SWITCH_ON);

  const [first, second] = await applyPlan([cancelled, { lessonId: 'second', kind: 'raum' }]);
  expect(first).toMatchObject({ ...cancelled, source: 'plan', date: DAY_MS });
  expect(await applyPlan([cancelled, { lessonId: 'unknown', kind: 'raum' }])).toEqual([first]);
  expect(await backend.sql('select row_id from sync_tombstones')).toEqual([{ row_id: second.id }]);

  const [moved] = await applyPlan([{ lessonId: 'first', kind: 'raum', room: 'D2' }]);
  expect(moved).toMatchObject({ id: first.id, room: 'D2' });
  expect(moved.updatedAt).toBeGreaterThan(first.updatedAt);
});

test('a pupil cannot apply a substitution plan', async () => {
  await expect(
    call(anna, 'apply_substitutions', { p_user_id: anna.id, p_day: DAY, p_changes: [] }),
  ).rejects.toThrow();
});

test('the plan skips hidden kinds and subjects, and never replaces or deletes manual changes', async () => {
  const plan = ['first', 'second'].map((lessonId) => ({ lessonId, kind: 'entfall' }));
  await update({ ...SWITCH_ON, p_hidden_kinds: ['entfall'] });
  expect(await applyPlan(plan)).toEqual([]);
  await update({ p_hidden_kinds: [], p_hidden_subject_ids: ['art'] });
  expect(await applyPlan(plan)).toMatchObject([{ lessonId: 'first' }]);

  const manual = { id: 'own', lessonId: 'first', date: DAY_MS, kind: 'raum', source: 'manual' };
  await store('lesson_changes', manual);
  await update({ p_hidden_subject_ids: [] });
  expect(await applyPlan(plan)).toMatchObject([manual, { lessonId: 'second' }]);
  await update({ p_enable: false });
  expect(await storedChanges()).toEqual([manual]);
});

test('a device belongs to the pupil who registered it last, and is deleted when its live activities are switched off', async () => {
  const device = { deviceId: 'phone', enabled: true, pushToStartToken: 'token', days: [] };
  const register = (pupil: Pupil, fields?: object) =>
    invoke(pupil, 'live-activity-register', { ...device, ...fields });
  const devices = () => backend.sql('select user_id, skip_day_id from live_activity_devices');

  expect(await register(anna, { skipDayId: DAY })).toEqual({ ok: true });
  await register(pupils.ben);
  expect(await register(anna, { days: [{ dayId: 'x' }] })).toHaveProperty('error');
  expect(await devices()).toEqual([{ user_id: pupils.ben.id, skip_day_id: null }]);
  await register(anna, { enabled: false });
  expect(await devices()).toEqual([]);
});
