/*
 * Checks the size limits on synchronised records by writing through a signed-in client and then
 * reading the tables with direct SQL. One backend serves all tests; before each of them it is
 * reset and a new user signs up, so `note` must read `mia.id` at call time. `save` sends all its
 * rows as one upsert and throws on an error, so a record dropped silently shows up only in
 * `storedNotes`.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { startTestBackend, type TestBackend, type TestUser } from './testing/startTestBackend.ts';

const LONG = 'x'.repeat(2_000_000);

let backend: TestBackend;
let mia: TestUser;

beforeAll(async () => {
  backend = await startTestBackend();
});
beforeEach(async () => {
  await backend.reset();
  mia = await backend.signUp('mia@example.de');
});
afterAll(() => backend.close());

const note = (id: string, updatedAt: number, body = '') => ({
  id,
  user_id: mia.id,
  data: { id, updatedAt, body },
});

const save = (...rows: object[]) => mia.client.from('subject_notes').upsert(rows).throwOnError();

function storedNotes() {
  return backend.sql(`select id, (data -> 'updatedAt')::int as version, length(data ->> 'body') as length
    from subject_notes order by id`);
}

// Earlier versions of the app would hold back the whole table after an error.
test('a record that is too large is left out without an error, and its earlier copy stays', async () => {
  await save(note('a', 1), note('b', 1));
  // Mixes refused and accepted rows in one upsert: `b` reaches version 2, `a` stays at 1, and `c`
  // has no earlier copy to keep.
  await save(note('a', 2, LONG), note('b', 2), note('c', 2, LONG));
  expect(await storedNotes()).toEqual([
    { id: 'a', version: 1, length: 0 },
    { id: 'b', version: 2, length: 0 },
  ]);
});

test('a large record from before the limit can still be changed, but not grow', async () => {
  await backend.sql(`insert into subject_notes (id, user_id, data)
    values ('old', '${mia.id}', jsonb_build_object('id', 'old', 'updatedAt', 1, 'body', repeat('x', 3000000)))`);
  await save(note('old', 2, 'x'.repeat(3_000_000)));
  // One character above the stored 3,000,000 is already growth, so version 2 stays.
  await save(note('old', 3, 'x'.repeat(3_000_001)));
  expect(await storedNotes()).toEqual([{ id: 'old', version: 2, length: 3_000_000 }]);
});

test('an account cannot hold millions of empty records', async () => {
  const rows = Array.from({ length: 1000 }, (_, index) => ({
    id: `${index}`,
    user_id: mia.id,
    data: {},
  }));
  await save(...rows);
  const [{ kilobytes }] = await backend.sql<{ kilobytes: number }>(
    'select sum(size)::int / 1000 as kilobytes from private.record_sizes',
  );
  // More than 170 kB for 1000 rows means over 170 bytes counted per record, although `data` is
  // empty.
  expect(kilobytes).toBeGreaterThan(170);
});

test('a full account takes nothing new until something is deleted', async () => {
  // The replica role keeps ordinary triggers from firing, so the size given here is stored as it
  // is.
  await backend.sql(`begin; set local session_replication_role = replica;
    insert into subject_notes (id, user_id, data, server_updated_at, size)
      values ('a', '${mia.id}', '{}', now(), 300000001); commit`);
  await save(note('b', 1));
  // From 20 MB in a day on, the account is checked.
  await backend.sql('update daily_counts set used = 20000000');
  await expect(save(note('c', 1))).rejects.toThrow('voll');
  await mia.client.from('subject_notes').delete().eq('id', 'a').throwOnError();
  await save(note('c', 1));
});
