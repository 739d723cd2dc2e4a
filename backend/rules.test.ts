/*
 * Checks the access rules and procedures of the database by running SQL against an embedded copy
 * of it. The fixtures are loaded once and committed, and each test works in a transaction that is
 * rolled back. `operator` keeps the connection's own role, to prepare data and to look at what is
 * really stored, while `as` switches to the role and claims of a pupil so that the policies apply.
 * `upsert` builds on `as`. Both depend on the open transaction, because savepoints and local
 * settings need one.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { type Database, openDatabase } from './local/database.ts';

/** A is a friend of B and K, and in a class with C and K. S is a stranger, K a child without consent. */
const [A, B, C, S, K] = [1, 2, 3, 4, 5].map((n) => `${n}0000000-0000-4000-8000-000000000000`);
const SCHOOL = '60000000-0000-4000-8000-000000000000';
const CLASS = '70000000-0000-4000-8000-000000000000';
const POST = '80000000-0000-4000-8000-000000000000';

type Row = Record<string, unknown>;

let db: Database;

beforeAll(async () => {
  db = await openDatabase();
  await operator(
    `insert into schools (id, name, approved, latitude, longitude)
      values ('${SCHOOL}', 'Gymnasium', true, 48, 11)`,
  );
  await operator(
    `insert into groups (id, school_id, kind, name) values ('${CLASS}', '${SCHOOL}', 'klasse', '8b')`,
  );
  // The index keeps the unique-looking values apart: A becomes Pupil 0 with CODE20, K becomes
  // Pupil 4 with CODE24. The user row comes first, because settings and profile refer to it.
  for (const [index, user] of [A, B, C, S, K].entries()) {
    await operator('insert into auth.users (id, email) values ($1, $2)', [
      user,
      `${index}@example.org`,
    ]);
    await operator('insert into user_settings (user_id, data) values ($1, $2)', [
      user,
      { birthDate: user === K ? youngBirthDate() : '2000-01-01' },
    ]);
    await operator('insert into profiles values ($1, $2, $3)', [
      user,
      `Pupil ${index}`,
      `CODE2${index}`,
    ]);
  }
  // Written by the operator because a pupil may not insert a friendship that is already accepted,
  // as a test below checks.
  await operator(
    `insert into friendships (requester, addressee, status) values ('${A}', '${B}', 'accepted'), ('${A}', '${K}', 'accepted')`,
  );
  // B and S get no period and no membership. B can therefore see things of A only through
  // friendship, and C only through the class.
  for (const user of [A, C, K]) {
    await operator(`insert into school_periods (id, user_id, school_year_id, school_id, kind, created_at, updated_at)
      values ('period of ${user}', '${user}', 'year', '${SCHOOL}', 'regular', now(), now())`);
    await operator(
      `insert into school_period_memberships values ('period of ${user}', '${CLASS}', '${user}')`,
    );
  }
});
afterAll(() => db.close());

// Each test runs in one transaction and leaves nothing behind.
beforeEach(async () => void (await db.sql.exec('begin')));
afterEach(async () => void (await db.sql.exec('rollback')));

/**
 * Does not change the role, so after `as` has finished it again reads rows of every user. Tests
 * use it to tell a row that is hidden from one that is not there.
 */
async function operator(sql: string, values: unknown[] = []): Promise<Row[]> {
  return (await db.sql.query<Row>(sql, values)).rows;
}

/** Runs a statement with the rights of a signed-in user; an error undoes this statement alone. */
async function as(user: string, sql: string, values: unknown[] = []): Promise<Row[]> {
  // The third argument limits the claims to the current transaction. They are set before the
  // savepoint, so a rollback to the savepoint does not remove them.
  await db.sql.query("select set_config('request.jwt.claims', $1, true)", [
    JSON.stringify({ sub: user }),
  ]);
  // The role is set after the savepoint, so that rolling back also restores the former role.
  // Repeated calls may reuse the savepoint's name: a rollback goes to the latest one.
  await db.sql.exec('savepoint statement; set local role authenticated');
  try {
    const rows = await operator(sql, values);
    await db.sql.exec('reset role');
    return rows;
  } catch (error) {
    // After an error Postgres refuses every further statement of the transaction until this
    // rollback. Without it, a test could not look at the tables after an expected refusal.
    await db.sql.exec('rollback to statement');
    throw error;
  } finally {
    // Needed on both paths, since neither `reset role` nor the rollback touches the claims.
    // Otherwise later operator statements would still run with this pupil's claims.
    await db.sql.exec("set local request.jwt.claims = ''");
  }
}

/** Runs the SQL statement that an upsert of the client library results in. */
function upsert(user: string, table: string, row: Row, key = 'id'): Promise<Row[]> {
  const columns = Object.keys(row);
  return as(
    user,
    `insert into ${table} (${columns}) values (${columns.map((_, index) => `$${index + 1}`)})
      on conflict (${key}) do update set ${columns.map((column) => `${column} = excluded.${column}`)}`,
    Object.values(row),
  );
}

/**
 * The id is fixed, so grades of two users collide on purpose, and a second write by the same user
 * takes the update path.
 */
const grade = (user: string, data: Row) => ({
  id: 'g1',
  user_id: user,
  data: { id: 'g1', ...data },
});

/**
 * Reads as operator, so the result holds the grades of all users, not just those that one pupil
 * may see.
 */
const storedGrades = () =>
  operator('select data from grades').then((rows) => rows.map(({ data }) => data));

/**
 * `fields` is spread last and can replace any default, such as the id or the group.
 */
const homework = (user: string, fields?: Row) => ({
  id: 't1',
  owner_user_id: user,
  group_id: CLASS,
  title: 'S. 42',
  kind: 'hausaufgabe',
  created_at: 1,
  ...fields,
});

/**
 * Someone born on 1 January has had this year's birthday on any day of the year, so the age is 14
 * whenever the tests run. In 2026 the result is 2012-01-01.
 */
function youngBirthDate(): string {
  return `${new Date().getFullYear() - 14}-01-01`;
}

/**
 * Works with the author's rights throughout, so the insert policies for posts and audience are
 * exercised too. The post has to exist before its audience rows, which carry its id.
 */
async function publishPost(author: string, ...audience: string[]): Promise<void> {
  await as(
    author,
    'insert into social_posts (id, user_id, caption, photo_url) values ($1, $2, $3, $4)',
    [POST, author, 'Gelernt', `${author}/photo.jpg`],
  );
  for (const user of audience) {
    await as(author, `insert into social_post_audience values ('${POST}', '${user}')`);
  }
}

test('every table has row security, and without a sign-in only two procedures can be called', async () => {
  const open = await operator(`select relname from pg_class
    where relnamespace = 'public'::regnamespace and relkind = 'r' and not relrowsecurity`);
  // The check for `anon` includes rights granted to everyone, which Postgres by default gives on a
  // new function. A new procedure in `public` whose right is not revoked therefore makes this test
  // fail.
  const callable = await operator(`select proname from pg_proc
    where pronamespace = 'public'::regnamespace and has_function_privilege('anon', oid, 'execute') order by 1`);
  expect(open).toEqual([]);
  expect(callable).toEqual([{ proname: 'log_app_event' }, { proname: 'redeem_schedule_share' }]);
});

describe('friends', () => {
  test('a friend request can only be accepted by its addressee', async () => {
    await as(
      A,
      `insert into friendships (requester, addressee, status) values ('${A}', '${S}', 'pending')`,
    );
    const accept = `update friendships set status = 'accepted' where addressee = '${S}' returning status`;

    // A policy that hides a row from an update raises no error; the statement just changes
    // nothing. `returning` makes this visible as an empty list.
    expect(await as(A, accept)).toEqual([]);
    // The reverse direction hits a unique constraint (23505), so two pupils have one friendship
    // row between them, whoever asked first.
    await expect(
      as(
        S,
        `insert into friendships (requester, addressee, status) values ('${S}', '${A}', 'pending')`,
      ),
    ).rejects.toMatchObject({ code: '23505' });
    expect(await as(S, accept)).toEqual([{ status: 'accepted' }]);
  });

  // Both statements run as S. The first names S as requester but skips the addressee's consent,
  // the second names C as requester.
  test.each([
    [
      'an accepted friendship',
      `insert into friendships (requester, addressee, status) values ('${S}', '${C}', 'accepted')`,
    ],
    [
      'a request in the name of another pupil',
      `insert into friendships (requester, addressee, status) values ('${C}', '${A}', 'pending')`,
    ],
  ])('a pupil cannot insert %s', async (_case, insert) => {
    await expect(as(S, insert)).rejects.toThrow('row-level security policy');
  });

  test('a post and its photo are visible only to the chosen audience', async () => {
    await publishPost(A, B, S); // S is no friend, so the post is not shown to S.
    for (const [user, sees] of [
      [A, true],
      [B, true],
      [C, false],
      [S, false],
    ] as const) {
      expect(await as(user, 'select id from social_posts')).toHaveLength(sees ? 1 : 0);
      // Asks about the same path that `publishPost` stored, so the file rule must agree with the
      // post's visibility for each of the four pupils.
      expect(
        await as(
          user,
          `select private.may_read_file('social-photos', '${A}/photo.jpg') as readable`,
        ),
      ).toEqual([{ readable: sees }]);
    }
  });

  test('after a block, neither pupil sees what the other shares, and the blocked one does not see the block', async () => {
    await publishPost(A, B);
    await as(
      B,
      `insert into social_comments (post_id, user_id, text) values ('${POST}', '${B}', 'Super')`,
    );
    for (const user of [A, B]) {
      await as(user, `insert into learning_presence (user_id) values ('${user}')`);
      await as(user, `insert into shared_schedules values ('${user}', '{}', now())`);
      await as(user, `insert into study_weekly values ('${user}', '2026-03-09', 'Pupil', 1)`);
      // The user's id replaces the fixed `t1`, otherwise the second homework would conflict with
      // the first. Without a group, it is friendship and not a class that makes it visible.
      await upsert(user, 'shared_tasks', homework(user, { id: user, group_id: null }));
    }
    // Returns one entry for each visible row that belongs to someone else. Own rows are filtered
    // out, so A finds B's comment but not the own post, and B the reverse.
    const ofOthers = (user: string) =>
      as(
        user,
        `select 'post' as kind from social_posts where user_id <> $1
          union all select 'comment' from social_comments where user_id <> $1
          union all select 'presence' from learning_presence where user_id <> $1
          union all select 'timetable' from shared_schedules where user_id <> $1
          union all select 'study' from study_weekly where user_id <> $1
          union all select 'homework' from shared_tasks where owner_user_id <> $1`,
        [user],
      ).then((rows) => rows.map(({ kind }) => kind));
    expect(await ofOthers(A)).toEqual(['comment', 'presence', 'timetable', 'study', 'homework']);
    expect(await ofOthers(B)).toEqual(['post', 'presence', 'timetable', 'study', 'homework']);

    // A alone blocks, yet both lists must become empty. The check before the block shows that the
    // rows were visible, so the empty lists are due to the block.
    await as(A, `insert into user_blocks values ('${A}', '${B}')`);
    expect(await ofOthers(A)).toEqual([]);
    expect(await ofOthers(B)).toEqual([]);
    // B gets an empty list and no error, so the answer does not give away that a block exists.
    expect(await as(B, 'select * from user_blocks')).toEqual([]);
  });

  test('a stranger finds no members, homework or profile of the class', async () => {
    await upsert(A, 'shared_tasks', homework(A));
    // The third entry brings its own condition. For `shared_tasks` the replacement below selects
    // the id alone, as the other tests on that table do, instead of all columns.
    for (const table of ['group_members', 'shared_tasks', `user_profiles where user_id = '${C}'`]) {
      expect(
        await as(
          S,
          `select * from ${table.replace('shared_tasks', '(select id from shared_tasks) s')}`,
        ),
      ).toEqual([]);
    }
    await expect(as(S, 'select * from class_join_requests')).rejects.toThrow('permission denied');
    // The counter-check: a classmate finds the profile of C, so the empty result for S comes from
    // the rules and not from missing data.
    expect(await as(A, `select user_id from user_profiles where user_id = '${C}'`)).toHaveLength(1);
  });
});

describe('shared homework', () => {
  test('is visible to the class except members excluded by its owner, and is deleted with its task', async () => {
    const seenBy = (user: string) => as(user, 'select id from shared_tasks');
    // The task has the id `t1`, like the shared homework. Deleting it at the end must remove the
    // shared row through this common id.
    await upsert(A, 'tasks', { id: 't1', user_id: A, data: { id: 't1' } });

    await upsert(A, 'shared_tasks', homework(A));
    expect(await seenBy(C)).toHaveLength(1);
    expect(await seenBy(S)).toHaveLength(0);

    // The same id leads to the update path, so this also checks that an exclusion takes effect on
    // homework that is already shared.
    await upsert(A, 'shared_tasks', homework(A, { blocked_for: [C] }));
    expect(await seenBy(C)).toHaveLength(0);

    await as(A, `delete from tasks where id = 't1'`);
    expect(await operator('select id from shared_tasks')).toEqual([]);
  });

  test('is published only to a group that the pupil is in', async () => {
    // S has no membership in the class that `homework` names, so the insert itself is refused.
    await expect(upsert(S, 'shared_tasks', homework(S))).rejects.toThrow(
      'row-level security policy',
    );
  });

  test("keeps its owner when another pupil sends the task's id", async () => {
    await upsert(A, 'shared_tasks', homework(A));
    // C is in the class and could publish homework there. The refusal comes from the conflict with
    // A's row, which the update would hand over to C.
    await expect(upsert(C, 'shared_tasks', homework(C))).rejects.toThrow(
      'row-level security policy',
    );
    expect(await operator('select owner_user_id from shared_tasks')).toEqual([
      { owner_user_id: A },
    ]);
  });
});

describe('synchronised records', () => {
  // The embedded database has one connection, so these tests check the locks, not parallel writes.
  test.each(['grades', 'undo_history', 'sync_tombstones'])(
    'a write to %s takes the lock that all writes to records of the same user share',
    async (table) => {
      // The locks stay listed after the statement because they are held until the transaction
      // ends, so the counts add up over the test.
      const locks = () => operator("select objid from pg_locks where locktype = 'advisory'");
      await as(A, `delete from ${table}`);
      expect(await locks()).toHaveLength(1);
      await as(A, 'delete from tasks');
      await as(B, `delete from ${table}`);
      // Three writes leave two locks: A's second write, to another table, reuses A's lock, and B
      // adds one. A lock per table would give three, and a lock shared by all users one.
      expect(await locks()).toHaveLength(2);
    },
  );

  test("a record with the id of another user's record is refused", async () => {
    await upsert(A, 'grades', grade(A, { value: 1, updatedAt: 10 }));
    // With updatedAt 20 against 10 the write would win by age. Ownership has to be decided first,
    // with an error and not by silently skipping the row.
    await expect(upsert(C, 'grades', grade(C, { value: 6, updatedAt: 20 }))).rejects.toThrow(
      'row-level security policy',
    );
    expect(await storedGrades()).toEqual([{ id: 'g1', value: 1, updatedAt: 10 }]);
  });

  // The stored grade has value 1 and updatedAt 10. Times 11 and 10 replace it, while 9 or no time
  // leaves value 1.
  test.each<[rule: string, later: Row, value: number]>([
    ['a newer write replaces the row', { value: 2, updatedAt: 11 }, 2],
    ['an equally old write replaces the row', { value: 2, updatedAt: 10 }, 2],
    ['an older write does not replace the row', { value: 2, updatedAt: 9 }, 1],
    ['a write without `updatedAt` does not replace the row', { value: 2 }, 1],
  ])('%s', async (_rule, later, value) => {
    await upsert(A, 'grades', grade(A, { value: 1, updatedAt: 10 }));
    // The outdated write must resolve without an error, so a device with old data can go on
    // synchronising its other records.
    await upsert(A, 'grades', grade(A, later));
    expect(await storedGrades()).toMatchObject([{ value }]);
  });

  test('a deleted record is only restored by a change after the deletion', async () => {
    const tombstone = (deletedAt: number) => ({
      user_id: A,
      table_name: 'grades',
      row_id: 'g1',
      deleted_at: deletedAt,
    });
    await upsert(A, 'sync_tombstones', tombstone(10), 'user_id, table_name, row_id');
    // The older deletion must not lower the stored time from 10 to 5. If it did, the grade with
    // updatedAt 10 below would count as newer and come back.
    await upsert(A, 'sync_tombstones', tombstone(5), 'user_id, table_name, row_id');

    // On equal times the deletion wins: 10 against 10 stays deleted, and 11 restores the record.
    await upsert(A, 'grades', grade(A, { updatedAt: 10 }));
    expect(await storedGrades()).toEqual([]);
    await upsert(A, 'grades', grade(A, { updatedAt: 11 }));
    expect(await storedGrades()).toHaveLength(1);
  });

  // `deletedAt` is compared with a grade whose updatedAt is 10, and `kept` is the number of grades
  // left. A deletion at 10 removes it, one at 9 does not.
  test.each<[rule: string, user: string, table: string, deletedAt: number, kept: number]>([
    ['deletes a record that is not newer', A, 'grades', 10, 0],
    ['does not delete a newer record', A, 'grades', 9, 1],
    ["does not delete another user's record", S, 'grades', 10, 1],
    ['for another table does not delete the grade', A, 'user_settings', 10, 1],
    ['cannot inject SQL', A, 'grades; delete from grades', 10, 1],
  ])('a tombstone %s', async (_rule, user, table, deletedAt, kept) => {
    await upsert(A, 'grades', grade(A, { updatedAt: 10 }));
    const tombstone = { user_id: user, table_name: table, row_id: 'g1', deleted_at: deletedAt };
    await upsert(user, 'sync_tombstones', tombstone, 'user_id, table_name, row_id');
    expect(await storedGrades()).toHaveLength(kept);
  });

  // `times` belongs to `ids` position by position: a copy counts if it is at least as new as the
  // time asked for. The stored copies have 10, so 9 and 10 are met and 11 is not. Null for `times`
  // asks about existence alone, and a null answer means that there is no such account.
  test.each<[of: string, user: string, ids: string[], times: number[] | null, boolean | null]>([
    ['it has or has deleted all records', A, ['year', 'g1', 'deleted'], [10, 10, 10], true],
    ['it has a newer copy', A, ['year', 'g1'], [10, 9], true],
    ['it has only an older copy', A, ['year', 'g1'], [10, 11], false],
    ['it has a copy, for the former release', A, ['year', 'g1'], null, true],
    ['it lacks one', A, ['year', 'g1', 'other'], [10, 10, 10], false],
    ['one is of somebody else', B, ['year', 'g1'], [10, 10], false],
    ['it does not exist', SCHOOL, ['year', 'g1'], [10, 10], null],
    // Others may know the ids of single records.
    ['it may have them, without the id of a school year', A, ['g1'], [10], false],
  ])(
    'another pupil on the same device learns of an account that %s',
    async (_of, user, ids, times, answer) => {
      await upsert(A, 'grades', grade(A, { updatedAt: 10 }));
      await upsert(A, 'school_years', { id: 'year', user_id: A, data: { updatedAt: 10 } });
      // The deletion has time 1 while the question asks for 10, and the answer is still yes. A
      // deleted record counts whatever the time of its deletion.
      await as(A, `insert into sync_tombstones values ('${A}', 'grades', 'deleted', 1)`);
      const question = 'select account_has_records($1, $2, $3) as answer';
      // S asks about accounts whose rows S cannot read, so the procedure itself has to limit what
      // it reveals.
      expect(await as(S, question, [user, ids, times])).toEqual([{ answer }]);
    },
  );
});

describe('under 16', () => {
  // Changes the existing consent row of K as operator, in place of a parent. It inserts nothing,
  // so the setup must already have led to that row.
  const decide = (status: string) =>
    operator('update parent_consents set status = $1 where user_id = $2', [status, K]);

  test('a pupil without consent cannot send friend requests and is invisible to others', async () => {
    await expect(
      as(
        K,
        `insert into friendships (requester, addressee, status) values ('${K}', '${S}', 'pending')`,
      ),
    ).rejects.toThrow('Dafür müssen deine Eltern erst zustimmen.');
    // C shares the class with K, which is enough to see the profile of another classmate. Here the
    // lacking consent alone makes the difference.
    expect(await as(C, `select user_id from user_profiles where user_id = '${K}'`)).toEqual([]);
  });

  test("posts are visible with a parent's consent, and hidden again after its withdrawal", async () => {
    const seenByFriend = () => as(A, 'select id from social_posts');

    await decide('granted');
    // A is both a friend of K and in the chosen audience, so nothing but the consent changes
    // between the two checks. The post itself is not deleted.
    await publishPost(K, A);
    expect(await seenByFriend()).toHaveLength(1);
    await decide('revoked');
    expect(await seenByFriend()).toHaveLength(0);
  });

  test("a timetable's code stops working when a parent withdraws the consent", async () => {
    const redeem = () => as(S, "select code from redeem_schedule_share('2345')");

    await decide('granted');
    // The code is valid for seven more days, so the empty result after the withdrawal cannot come
    // from its expiry.
    await as(
      K,
      `insert into schedule_shares values ('2345', '${K}', '{}', now() + interval '7 days')`,
    );
    expect(await redeem()).toHaveLength(1);
    await decide('revoked');
    expect(await redeem()).toEqual([]);
  });

  // The second date is one day later, for example 2012-01-01 and 2012-01-02 in 2026. It thus makes
  // the pupil younger, which is the direction that needs no confirmation.
  const [child, younger] = [youngBirthDate(), youngBirthDate().replace('-01-01', '-01-02')];
  // An earlier date makes a pupil older and could end the need for consent, so under 16 it is held
  // back. Impossible and future days are dropped without an error, since the settings as a whole
  // must still be saved.
  test.each<[rule: string, before: string | null, sent: unknown, onRecord: string | null]>([
    ['the first date is stored', null, child, child],
    ['a later date is stored at once', child, younger, younger],
    ["an earlier date needs a parent's confirmation", child, '2000-01-01', child],
    ['from 16 on, an earlier date is stored', '2000-01-01', '1999-01-01', '1999-01-01'],
    ['removing the date changes nothing', child, null, child],
    ['a day that does not exist is ignored', null, '2010-02-31', null],
    ['a day in the future is ignored', null, '2999-01-01', null],
  ])('birth date on record: %s', async (_rule, before, sent, onRecord) => {
    // Sets the starting point directly, past the rules under test, and replaces the date that the
    // setup may have left.
    await operator('update parent_consents set birth_date = $1 where user_id = $2', [before, K]);
    await upsert(K, 'user_settings', { user_id: K, data: { birthDate: sent } }, 'user_id');
    expect(
      await operator('select birth_date::text from parent_consents where user_id = $1', [K]),
    ).toEqual([{ birth_date: onRecord }]);
  });

  test('who was 16 until a slip of the birth date may correct it for a day', async () => {
    const send = async (birthDate: string) => {
      await upsert(K, 'user_settings', { user_id: K, data: { birthDate } }, 'user_id');
      const [row] = await operator(
        `select birth_date::text, private.social_allowed(user_id) as allowed from parent_consents where user_id = '${K}'`,
      );
      return row;
    };
    // `free` names just the birth date, because the question of whether social features are
    // allowed matters only for the locked state here.
    const [locked, free] = [{ birth_date: child, allowed: false }, { birth_date: '2000-01-01' }];
    await operator(`update parent_consents set birth_date = '2000-01-01' where user_id = '${K}'`);
    expect(await send(child)).toEqual(locked);
    // Going from the child's date back to 2000 is a move to an earlier date, which otherwise needs
    // a parent. It passes because the date on record was over 16 shortly before.
    expect(await send('2000-01-01')).toMatchObject(free);
    expect(await send(child)).toEqual(locked);
    // `now()` is the start of the transaction and does not move during the test. The limit
    // therefore equals the current time exactly, and at that point correcting is no longer
    // possible.
    await operator('update parent_consents set correctable_until = now()');
    expect(await send('2000-01-01')).toEqual(locked);
  });

  test('settings with the old birth date do not undo a change that a parent has confirmed', async () => {
    // One year earlier than the child's date, which makes the pupil 15. The consent is thus still
    // needed after the change, as the answer below expects.
    const confirmed = `${Number(child.slice(0, 4)) - 1}-01-01`;
    await operator('update parent_consents set birth_date = $1 where user_id = $2', [confirmed, K]);
    await operator(
      `insert into birth_date_changes values ($1, 'confirmed', $2, $3, 'p@example.org', now(), now(), 'hash')`,
      [K, child, confirmed],
    );
    const [{ my_parent_consent: consent }] = await as(K, 'select my_parent_consent()');
    expect(consent).toMatchObject({
      needs_parent_consent: true,
      allowed: false,
      birth_date_change: { status: 'confirmed', new_birth_date: confirmed },
    });

    // The first round plays a device that still has the old date. That date is later than the
    // confirmed one and would normally be stored at once, so the confirmed change has to prevent
    // it.
    for (const birthDate of [child, confirmed]) {
      await upsert(K, 'user_settings', { user_id: K, data: { birthDate } }, 'user_id');
    }
    await as(K, 'select finish_birth_date_change()');
    expect(
      await operator(`select birth_date::text from parent_consents where user_id = '${K}'`),
    ).toEqual([{ birth_date: confirmed }]);
    // Finishing removes the change, while the confirmed date stays on record.
    expect(await operator('select * from birth_date_changes')).toEqual([]);
  });
});

describe('school periods', () => {
  const period = (fields?: Row) => ({
    id: 'p1',
    schoolYearId: 'y1',
    schoolId: SCHOOL,
    kind: 'regular',
    gradeLevel: 8,
    archived: false,
    createdAt: 1000,
    updatedAt: 1000,
    ...fields,
  });
  // The periods travel as one JSON array. The procedure answers with the stored form of the
  // periods that were sent, which may differ from them in id and school.
  const sync = (user: string, ...periods: Row[]) =>
    as(user, 'select * from sync_school_periods($1)', [JSON.stringify(periods)]);

  // Year and kind together identify a period of a user. In the first case `p2` has the year and
  // kind of `p1`, so the stored id stays and the answer tells the device to use it.
  test.each<[rule: string, sent: Row, stored: Row]>([
    [
      'a newer copy replaces the grade level, but neither id nor school',
      { id: 'p2', schoolId: null, gradeLevel: 9, updatedAt: 2000 },
      { id: 'p1', school_id: SCHOOL, grade_level: 9 },
    ],
    [
      'an older copy changes nothing',
      { gradeLevel: 7, updatedAt: 500 },
      { id: 'p1', grade_level: 8 },
    ],
    [
      'another kind of period in the same year is stored as a second one',
      { id: 'p2', kind: 'upper-12' },
      { id: 'p2', kind: 'upper-12' },
    ],
    [
      'an unknown school is stored as null',
      { id: 'p2', schoolYearId: 'y2', schoolId: 'meine Schule' },
      { id: 'p2', school_id: null },
    ],
  ])('sync_school_periods: %s', async (_rule, sent, stored) => {
    await sync(S, period());
    // The match also compares the number of rows: although the user may then have two periods, the
    // answer holds the one that was sent.
    expect(await sync(S, period(sent))).toMatchObject([stored]);
  });

  test("sync_school_periods: an id of another user's period is replaced", async () => {
    await sync(A, period());
    // Unlike a grade with a foreign id, the period is not refused but stored under a new id, so S
    // has to take the id from the answer.
    const [{ id }] = await sync(S, period());
    expect(id).not.toBe('p1');
    expect(await operator(`select user_id from school_periods where id = 'p1'`)).toEqual([
      { user_id: A },
    ]);
  });

  const select = (year: string, id: string, at: string) =>
    as(S, 'select * from set_selected_school_period($1, $2, false, $3)', [year, id, at]);

  // An equal time does not replace the selection, in contrast to records, where it does. Against 2
  // March, only 3 March is newer.
  test.each([
    ['an older selection is ignored', '2026-03-01', 'y1'],
    ['an equally old selection is ignored', '2026-03-02', 'y1'],
    ['a newer selection is stored', '2026-03-03', 'y2'],
  ])('selected school period: %s', async (_rule, at, selectedYear) => {
    await sync(S, period(), period({ id: 'p2', schoolYearId: 'y2' }));
    await select('y1', 'p1', '2026-03-02');
    // The procedure returns the selection in force even if it ignored the one sent, so a device
    // can correct itself from the answer.
    expect(await select('y2', 'p2', at)).toMatchObject([{ selected_school_year_id: selectedYear }]);
  });

  test('a selected school period must belong to the selected school year', async () => {
    await sync(S, period(), period({ id: 'p2', schoolYearId: 'y2' }));
    await expect(select('y1', 'p2', '2026-03-03')).rejects.toThrow(
      'Die Schulperiode gehört nicht zu diesem Schuljahr.',
    );
  });

  test('changing the school of a period ends its class and course memberships', async () => {
    const change = (user: string, school: string | null) =>
      as(user, 'select * from change_school_for_period($1, $2)', [`period of ${A}`, school]);
    const memberships = () => as(A, 'select group_id from school_period_memberships');

    // C gets the same message as for a period that does not exist, although A's period is there.
    await expect(change(C, null)).rejects.toThrow('Die Schulperiode wurde nicht gefunden.');
    // Sending the school that is already stored is no change and must keep the membership. Only
    // the move to null ends it.
    await change(A, SCHOOL);
    expect(await memberships()).toHaveLength(1);
    expect(await change(A, null)).toMatchObject([{ id: `period of ${A}`, school_id: null }]);
    expect(await memberships()).toHaveLength(0);
  });

  // Holds a complete valid request, from which a test replaces single arguments through `fields`.
  // All keys are names of the procedure's parameters, so an added key must be one too.
  const finishOnboarding = (user: string, requestId: string, fields?: Row) => {
    const values = {
      p_request_id: requestId,
      p_year: { id: 'y1', cohort: '2026/27', startDate: 2000, active: true },
      p_periods: [period()],
      p_current_period_id: 'p1',
      p_subjects: [{ id: 's1', schoolYearId: 'y1' }],
      p_lessons: [{ id: 'l1', schoolYearId: 'y1' }],
      p_grades: null,
      p_settings: { birthDate: '2000-01-01', demo: true },
      p_archive_previous: true,
      p_release_date: null,
      p_group_selection: { schoolId: SCHOOL, joinClass: true, gradeLevel: 8, classLetter: 'b' },
      ...fields,
    };
    // Passes the arguments by name, as in "p_request_id => $1,p_year => $2". The order of the
    // parameters in the procedure then does not matter.
    const names = Object.keys(values).map((name, index) => `${name} => $${index + 1}`);
    return as(user, `select finish_general_onboarding(${names}) as answer`, Object.values(values));
  };

  test('onboarding ends the other school years, archives the earlier ones, and can be repeated', async () => {
    // Both years are active and start at 1000. They differ in cohort: 2025/26 lies before the new
    // year, 2026/27 is the same as that of `y1`.
    for (const [id, cohort] of [
      ['old', '2025/26'],
      ['same', '2026/27'],
    ]) {
      await upsert(S, 'school_years', {
        id,
        user_id: S,
        data: { id, cohort, startDate: 1000, active: true, updatedAt: 1 },
      });
    }
    const first = await finishOnboarding(S, 'r1');
    // The same request id must give the same answer, as a device repeats the request when it did
    // not receive the first one.
    expect(await finishOnboarding(S, 'r1')).toEqual(first);

    const years = await as(
      S,
      `select id, data -> 'active' as active, data -> 'archived' as archived
      from school_years order by id`,
    );
    // Both former years lose `active`, but only the earlier cohort is archived. The year with the
    // same cohort keeps no `archived` value at all.
    expect(years).toEqual([
      { id: 'old', active: false, archived: true },
      { id: 'same', active: false, archived: null },
      { id: 'y1', active: true, archived: null },
    ]);
    // The request sends `demo: true`, so the procedure must switch it off itself.
    expect(await as(S, 'select data from user_settings')).toMatchObject([
      { data: { demo: false } },
    ]);
    expect(await operator('select current_school_period_id as id from school_selections')).toEqual([
      { id: 'p1' },
    ]);
  });

  test("an onboarding with the id of another user's record stores nothing", async () => {
    await upsert(A, 'subjects', { id: 's1', user_id: A, data: { id: 's1' } });
    await expect(finishOnboarding(S, 'r1')).rejects.toThrow('Bitte beginne noch einmal von vorn.');
    // One foreign subject makes the whole request fail. The year must not stay behind without its
    // subjects, so the procedure raises an error and does not skip the record.
    expect(await operator('select id from school_years')).toEqual([]);
    expect(await operator('select user_id from subjects')).toEqual([{ user_id: A }]);
  });

  test('deleting a school year deletes its records and leaves tombstones for other devices', async () => {
    await finishOnboarding(S, 'r1');
    // A time far in the future, as from a device with a wrong clock. The deletion must outlast
    // even such a record.
    const clockAhead = 9_000_000_000_000;
    // The records hang on `y1` in different ways: the grade directly, `f1` through the grade, `c1`
    // through the lesson, `n1` through the subject, and `u1` through a subject inside its
    // `inverse`. The second photo and `u2` have no link to the year.
    const records: [table: string, data: Row][] = [
      ['grades', { id: 'g1', schoolYearId: 'y1', updatedAt: clockAhead }],
      ['photos', { id: 'f1', refId: 'g1', storagePath: `${S}/f1.jpg` }],
      ['photos', { id: 'f2', refId: 'other' }],
      ['lesson_changes', { id: 'c1', lessonId: 'l1' }],
      ['subject_notes', { id: 'n1', subjectId: 's1' }],
      [
        'undo_history',
        {
          id: 'u1',
          entityId: 'grading-system',
          inverse: { subjects: [{ id: 'x', schoolYearId: 'y1' }] },
        },
      ],
      ['undo_history', { id: 'u2', entityId: 'other', inverse: { kind: 'delete' } }],
      ['decks', { id: 'd1', subjectId: 's1' }],
    ];
    for (const [table, data] of records) await upsert(S, table, { id: data.id, user_id: S, data });

    // The procedure deletes rows, not files, so it returns the storage paths for the caller to
    // remove. The photo `f2` stays and is not listed.
    expect(await as(S, `select delete_personal_school_year('y1') as answer`)).toEqual([
      { answer: { storagePaths: [`${S}/f1.jpg`] } },
    ]);
    // The lesson `l1` and the subject `s1` come from the onboarding. Without a tombstone for each
    // dependent record, another device could upload it again.
    const deleted = await as(S, 'select row_id from sync_tombstones order by row_id');
    expect(deleted.map(({ row_id }) => row_id)).toEqual([
      'c1',
      'f1',
      'g1',
      'l1',
      'n1',
      's1',
      'u1',
      'y1',
    ]);
    const left = await as(
      S,
      'select id from photos union all select id from undo_history union all select id from decks',
    );
    // The deck stays although its subject `s1` is deleted, and it has no tombstone either.
    expect(left.map(({ id }) => id)).toEqual(['f2', 'u2', 'd1']);

    // Sends the grade once more with its time far ahead. A tombstone that carried just the current
    // time would be older and let it return.
    await upsert(S, 'grades', { id: 'g1', user_id: S, data: records[0][1] });
    expect(await as(S, 'select id from grades')).toEqual([]);
  });
});

test('a school without coordinates cannot be approved', async () => {
  await operator(`insert into schools (name) values ('Waldschule')`);
  // `place` is added to the list of assignments, so it has to begin with a comma.
  const approve = (place: string) =>
    operator(`update schools set approved = true ${place} where name = 'Waldschule'`);
  await approve(', latitude = 48, longitude = 11');
  // The school is approved by now, so this also shows that an approved school cannot lose its
  // coordinates later.
  await expect(approve(', latitude = null')).rejects.toThrow('latitude');
});

test('a deleted account leaves nothing behind except the schools that it has proposed', async () => {
  await publishPost(A, B);
  await upsert(A, 'grades', grade(A, {}));
  await upsert(A, 'shared_tasks', homework(A));
  await as(A, `select touch_activity(), record_user_login('login', '{}')`);
  await operator(`insert into schools (name, proposed_by) values ('Neue Schule', '${A}')`);

  // Takes the columns from the foreign keys to `auth.users`, so a new table with such a key is
  // covered without a change here. `conkey[1]` is the first column of the key.
  const columns = await operator(`select conrelid::regclass::text as table, attname as column
    from pg_constraint join pg_attribute on attrelid = conrelid and attnum = conkey[1]
    where contype = 'f' and confrelid = 'auth.users'::regclass`);
  const traces = async () => {
    // Each matching row counts once for every foreign key column that names A.
    const counts = columns.map(
      ({ table, column }) => `select 1 from ${table} where ${column} = '${A}'`,
    );
    return (await operator(counts.join(' union all '))).length;
  };
  // Shows that the account left traces in the first place. Otherwise the zero after the deletion
  // would prove nothing.
  expect(await traces()).toBeGreaterThan(10);
  await operator(`delete from auth.users where id = '${A}'`);
  expect(await traces()).toBe(0);
  expect(await operator(`select name from schools where name = 'Neue Schule'`)).toHaveLength(1);
});
