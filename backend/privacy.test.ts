import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test } from 'vitest';
import {
  befriend,
  block,
  call,
  comment,
  createPupils,
  insert,
  invoke,
  joinClass,
  type Pupil,
  post,
  requestFriendship,
  shareHomework,
  upsert,
} from './testing/pupils.ts';
import { startTestBackend, type TestBackend, type TestUser } from './testing/startTestBackend.ts';

const NEEDS_CONSENT = 'Dafür müssen deine Eltern erst zustimmen.';
const REFUSED = 'row-level security policy';
const PHOTO = new Blob(['photo'], { type: 'image/jpeg' });

let backend: TestBackend;
/** Ben is Anna's friend, Cem her classmate, Sara a stranger, and Kim a child without consent. */
let anna: Pupil, ben: Pupil, cem: Pupil, sara: Pupil, kim: Pupil;
let schoolId: string, classId: string;

beforeAll(async () => {
  backend = await startTestBackend();
});
beforeEach(async () => {
  await backend.reset();
  ({ anna, ben, cem, sara, kim, schoolId, classId } = await createPupils(backend));
});
afterAll(() => backend.close());

/** One column of all the rows that the pupil can read. */
async function read(pupil: TestUser, table: string, column = 'id'): Promise<unknown[]> {
  const { data } = await pupil.client.from(table).select(column).order(column).throwOnError();
  return data.flatMap((row) => Object.values(row));
}

const namesSeenBy = (pupil: TestUser) => read(pupil, 'user_profiles', 'display_name');

describe('profiles', () => {
  test('are visible to friends and classmates, but design, picture and friend code only to friends', async () => {
    const url = 'https://backend/cem.jpg';
    await cem.client.from('user_profiles').update({ avatar_url: url }).eq('user_id', cem.id);
    const seenByAnna = async () => {
      const { data } = await anna.client.from('user_profiles').select().order('display_name');
      return data?.map((row) => [row.display_name, row.look, row.friend_code, row.avatar_url]);
    };
    const look = { colorTheme: 'rot' };
    const friends = [
      ['Anna', look, 'Anna', null],
      ['Ben', look, 'Ben', null],
    ];
    expect(await seenByAnna()).toEqual([...friends, ['Cem', null, null, null]]);
    expect(await namesSeenBy(sara)).toEqual(['Sara']);

    // A request that was not answered shows no more, and neither does a guessed code.
    const id = await requestFriendship(anna, cem);
    const { profiles } = await call(anna, 'friend_overview');
    expect(profiles).toContainEqual({
      user_id: cem.id,
      display_name: 'Cem',
      friend_code: null,
      avatar_url: null,
    });
    const findCem = () => call(anna, 'find_user_by_friend_code', { p_code: 'Cem' });
    expect(await findCem()).toMatchObject([{ display_name: 'Cem', avatar_url: null }]);

    await cem.client.from('friendships').update({ status: 'accepted' }).eq('id', id);
    expect(await seenByAnna()).toEqual([...friends, ['Cem', look, 'Cem', url]]);
    expect(await findCem()).toMatchObject([{ avatar_url: url }]);
  });

  test("a comment makes its author's profile visible to everybody who can read the comment", async () => {
    await befriend(anna, sara);
    expect(await namesSeenBy(sara)).toEqual(['Anna', 'Sara']);
    await comment(ben, await post(anna, [ben, sara]));
    expect(await namesSeenBy(sara)).toEqual(['Anna', 'Ben', 'Sara']);
  });

  test('a search pattern that ends with a backslash does not reveal hidden profiles', async () => {
    const probe = async (pattern: string) => {
      const { data, error } = await sara.client
        .from('user_profiles')
        .select('user_id')
        .ilike('display_name', pattern);
      return error?.message ?? data;
    };
    // Postgres reports an error only if it compares the pattern with a name that begins with "Ki".
    // Such an error would reveal Kim.
    expect([await probe('Ki\\'), await probe('Xy\\')]).toEqual([[], []]);
  });

  test('have a name and a friend code of limited length, and no image data in place of a picture address', async () => {
    const update = (fields: object) =>
      ben.client.from('user_profiles').update(fields).eq('user_id', ben.id);
    await update({ display_name: 'B'.repeat(90_000) });
    expect(await namesSeenBy(anna)).toContain('B'.repeat(100));
    expect((await update({ avatar_url: 'data:image/png;base64,' })).error?.code).toBe('23514');
    const { id, client } = await backend.signUp('new@example.de');
    const profile = { user_id: id, display_name: 'X', friend_code: 'A'.repeat(200_000) };
    expect((await client.from('user_profiles').insert(profile)).error?.code).toBe('23514');
  });

  test('a block keeps the name of somebody whom the pupil could see, and tells none of a stranger', async () => {
    await block(anna, ben);
    await block(anna, sara);
    const { data } = await anna.client.from('user_blocks').select('blocked_name');
    expect(data).toEqual([{ blocked_name: 'Ben' }, { blocked_name: null }]);
  });

  test('a friend code finds its owner, except a child without consent and a pupil who has blocked the searcher', async () => {
    const find = (pupil: Pupil, code: string) =>
      call(pupil, 'find_user_by_friend_code', { p_code: code });
    await block(ben, sara);
    expect(await find(sara, 'Anna')).toEqual([
      { user_id: anna.id, display_name: 'Anna', avatar_url: null },
    ]);
    expect([await find(sara, 'Kim'), await find(sara, 'Ben'), await find(sara, 'An%')]).toEqual([
      [],
      [],
      [],
    ]);
    await expect(find(kim, 'Anna')).rejects.toThrow(NEEDS_CONSENT);
  });
});

test('a name that an earlier version of the app took from the address is not shown', async () => {
  const create = async (email: string, settings: object) => {
    const pupil = await backend.signUp(email);
    await upsert(pupil, 'user_settings', { user_id: pupil.id, data: settings });
    const name = email.split('@')[0];
    const profile = { user_id: pupil.id, display_name: name, friend_code: name.slice(0, 6) };
    await pupil.client.from('user_profiles').insert(profile).throwOnError();
    return pupil;
  };
  expect(await namesSeenBy(await create('lea.berg@example.de', {}))).toEqual(['Anonym']);
  expect(await namesSeenBy(await create('mia@example.de', { name: 'mia' }))).toEqual(['mia']);

  const deck = { id: 'deck', sender_id: anna.id, recipient_id: ben.id, created_at: 1 };
  const payload = { name: 'Latein', authorName: 'anna' };
  await anna.client
    .from('deck_shares')
    .insert({ ...deck, payload })
    .throwOnError();
  expect(await read(ben, 'deck_shares', 'payload')).toEqual([{ name: 'Latein' }]);
});

describe('friend requests', () => {
  test('cannot be accepted by the requester, and exist only once for two pupils', async () => {
    const id = await requestFriendship(anna, sara);
    const accepted = await anna.client
      .from('friendships')
      .update({ status: 'accepted' })
      .eq('id', id)
      .select('id');
    expect(accepted.data).toEqual([]);
    await expect(requestFriendship(sara, anna)).rejects.toMatchObject({ code: '23505' });
  });

  test('do not reach a child without consent', async () => {
    await expect(requestFriendship(sara, kim)).rejects.toThrow('Diese Anfrage ist nicht möglich.');
    expect([await namesSeenBy(sara), await namesSeenBy(kim)]).toEqual([['Sara'], ['Kim']]);
  });

  test('a forged request does not reveal whether two other pupils block each other', async () => {
    const forged = { requester: ben.id, addressee: cem.id, status: 'pending' };
    await expect(insert(sara, 'friendships', forged)).rejects.toThrow(REFUSED);
    await block(ben, cem);
    await expect(insert(sara, 'friendships', forged)).rejects.toThrow(REFUSED);
  });
});

describe('feed', () => {
  test('a post and its photo are visible only to the chosen audience', async () => {
    const path = `${anna.id}/photo.jpg`;
    await anna.client.storage.from('social-photos').upload(path, PHOTO);
    const id = await post(anna, [ben], { photo_url: path });

    for (const pupil of [anna, ben, cem, sara]) {
      const sees = pupil === anna || pupil === ben;
      const { data } = await pupil.client.storage
        .from('social-photos')
        .createSignedUrls([path], 3600);
      expect(await read(pupil, 'social_posts')).toEqual(sees ? [id] : []);
      expect(Boolean(data?.[0].signedUrl)).toBe(sees);
    }
  });

  test('a friend who was removed no longer sees the posts, and cannot comment on them', async () => {
    const id = await post(anna, [ben]);
    await comment(ben, id);
    await anna.client.from('friendships').delete().eq('addressee', ben.id).throwOnError();
    expect(await read(ben, 'social_posts')).toEqual([]);
    expect(await read(ben, 'social_comments')).toEqual([]);
    await expect(comment(ben, id)).rejects.toThrow(REFUSED);
  });

  test("posts and comments get the server's time, whatever time the client sends", async () => {
    const created_at = '2999-01-01T00:00:00Z';
    await comment(ben, await post(anna, [ben], { created_at }), { created_at });
    for (const table of ['social_posts', 'social_comments']) {
      const [time] = await read(anna, table, 'created_at');
      expect(Date.parse(String(time))).toBeLessThanOrEqual(Date.now());
    }
  });

  test('a report keeps a copy of what the reporter could see', async () => {
    const postId = await post(anna, [ben]);
    const commentId = await comment(ben, postId);
    const report = (pupil: Pupil, p_comment_id: string | null) =>
      call(pupil, 'report_social_content', { p_post_id: postId, p_comment_id, p_reason: 'Spam' });

    await report(ben, null);
    // The answer to the first try was lost.
    await report(ben, null);
    await report(anna, commentId);
    await expect(report(sara, null)).rejects.toThrow('Dieser Beitrag ist nicht mehr da.');
    await expect(report(sara, commentId)).rejects.toThrow('Dieser Beitrag ist nicht mehr da.');
    expect(await backend.sql('select * from reports order by created_at')).toMatchObject([
      { reported_user_id: anna.id, details: { text: 'Gelernt', reason: 'Spam' } },
      { reported_user_id: ben.id, details: { text: 'Super' } },
    ]);
  });
});

test('after a block, neither sees what the other shares, and the blocked pupil sees neither block nor profile', async () => {
  await befriend(sara, anna);
  await befriend(sara, ben);
  const commonPost = await post(sara, [anna, ben]);
  const commonComment = await comment(sara, commonPost);
  const ownRows: Record<string, object> = {
    social_post_likes: { post_id: commonPost },
    social_reactions: { post_id: commonPost, emoji: '🔥' },
    social_comment_reactions: { comment_id: commonComment, emoji: '🔥' },
    learning_presence: {},
    shared_schedules: { payload: {}, updated_at: '2026-03-09' },
    study_weekly: { week_start: '2026-03-09', display_name: 'X', total_ms: 1 },
    study_daily: { day: '2026-03-09', display_name: 'X', total_ms: 1 },
  };
  for (const pupil of [anna, ben]) {
    await post(pupil, [anna, ben]);
    await comment(pupil, commonPost);
    await shareHomework(pupil, null, { id: pupil.id });
    const p_recipients = [pupil === anna ? ben.id : anna.id];
    const deck = { p_recipients, p_deck_name: 'Latein', p_card_count: 1, p_payload: {} };
    await call(pupil, 'send_deck', { p_id: crypto.randomUUID(), ...deck });
    for (const [table, row] of Object.entries(ownRows)) {
      await pupil.client
        .from(table)
        .insert({ user_id: pupil.id, ...row })
        .throwOnError();
    }
  }
  const ownerColumns: Record<string, string> = {
    shared_tasks: 'owner_user_id',
    deck_shares: 'sender_id',
  };
  const tables = [
    ...Object.keys(ownRows),
    'social_posts',
    'social_comments',
    ...Object.keys(ownerColumns),
  ];
  async function tablesShowing(other: Pupil, reader: Pupil): Promise<string[]> {
    const owners = await Promise.all(
      tables.map((table) => read(reader, table, ownerColumns[table] ?? 'user_id')),
    );
    return tables.filter((_table, index) => owners[index].includes(other.id));
  }
  expect([await tablesShowing(anna, ben), await tablesShowing(ben, anna)]).toEqual([
    tables,
    tables,
  ]);
  expect(await tablesShowing(anna, cem)).toEqual([]);

  await block(anna, ben);
  expect([await tablesShowing(anna, ben), await tablesShowing(ben, anna)]).toEqual([[], []]);
  expect(await read(ben, 'user_blocks', 'blocker_user_id')).toEqual([]);
  expect(await namesSeenBy(ben)).not.toContain('Anna');
  expect(await namesSeenBy(anna)).toContain('Ben');
});

describe('the class', () => {
  test('sees shared homework until the task is deleted, except members for whom it is blocked', async () => {
    await upsert(anna, 'tasks', { id: 'task', user_id: anna.id, data: {} });
    await shareHomework(anna, classId);
    expect([await read(cem, 'shared_tasks'), await read(ben, 'shared_tasks')]).toEqual([
      ['task'],
      [],
    ]);
    await shareHomework(anna, classId, { blocked_for: [cem.id] });
    expect(await read(cem, 'shared_tasks')).toEqual([]);
    await anna.client.from('shared_tasks').update({ title: 'S. 43' }).eq('id', 'task');
    expect(await read(cem, 'shared_tasks')).toEqual([]);
    await anna.client.from('tasks').delete().eq('id', 'task');
    expect(await read(anna, 'shared_tasks')).toEqual([]);
  });

  test('does not see from whom homework is hidden', async () => {
    await joinClass(sara, schoolId);
    await shareHomework(anna, classId, { blocked_for: [cem.id] });
    // Once more, since the app sends the whole row after every change.
    await shareHomework(anna, classId, { blocked_for: [cem.id] });
    expect([await read(cem, 'shared_tasks'), await read(sara, 'shared_tasks')]).toEqual([
      [],
      ['task'],
    ]);
    expect(await read(sara, 'shared_tasks', 'blocked_for')).toEqual([[]]);
    await expect(read(sara, 'shared_tasks', 'hidden_from')).rejects.toThrow('permission denied');

    await shareHomework(anna, classId, { blocked_for: [] });
    expect(await read(cem, 'shared_tasks')).toEqual(['task']);
  });

  test('cannot take the id of homework that is no longer shared', async () => {
    await upsert(anna, 'tasks', { id: 'task', user_id: anna.id, data: {} });
    await shareHomework(anna, classId);
    await anna.client.from('shared_tasks').delete().eq('id', 'task');
    await expect(shareHomework(cem, classId)).rejects.toThrow(REFUSED);
    await shareHomework(anna, classId);

    // Nor after its owner has deleted it, who may undo that.
    await anna.client.from('tasks').delete().eq('id', 'task');
    await expect(upsert(cem, 'tasks', { id: 'task', user_id: cem.id, data: {} })).rejects.toThrow(
      REFUSED,
    );
    await expect(shareHomework(cem, classId)).rejects.toThrow(REFUSED);
    await upsert(anna, 'tasks', { id: 'task', user_id: anna.id, data: {} });
    await shareHomework(anna, classId);
  });

  test("cannot take over a member's rows", async () => {
    await shareHomework(anna, classId);
    await upsert(anna, 'grades', { id: 'grade', user_id: anna.id, data: { value: 1 } });
    await expect(shareHomework(cem, classId, { title: 'Nichts' })).rejects.toThrow(REFUSED);
    await expect(upsert(cem, 'grades', { id: 'grade', user_id: cem.id, data: {} })).rejects.toThrow(
      REFUSED,
    );
    expect(await read(anna, 'shared_tasks', 'title')).toEqual(['S. 42']);
    expect(await read(anna, 'grades', 'data')).toEqual([{ value: 1 }]);
  });

  test('shows a stranger no members, requests or homework', async () => {
    await shareHomework(anna, classId);
    await call(ben, 'request_class_access', {
      p_school_id: schoolId,
      p_grade_level: 8,
      p_letter: 'b',
      p_school_type: null,
    });
    for (const p_school_period_id of [sara.periodId, anna.periodId]) {
      expect(
        await call(sara, 'group_members_for_period', { p_school_period_id, p_group_id: classId }),
      ).toEqual([]);
      expect(
        await call(sara, 'homework_sharing_contact_courses_for_period', { p_school_period_id }),
      ).toEqual([]);
      expect(
        await call(sara, 'homework_overview', { p_school_period_id, p_since: 0 }),
      ).toMatchObject({ memberships: [], tasks: [], members: [], names: {} });
    }
    expect(await call(sara, 'open_class_join_requests', { p_group_id: classId })).toEqual([]);
    expect(await read(sara, 'shared_tasks')).toEqual([]);
  });
});

describe('under 16', () => {
  test('a pupil without consent cannot send friend requests or use AI, and in a class neither sees the others nor is seen', async () => {
    await expect(requestFriendship(kim, anna)).rejects.toThrow(NEEDS_CONSENT);
    const item = {
      index: 0,
      term: '',
      prompt: '',
      expected: '',
      given: '',
      mechanicalCorrect: true,
    };
    expect(await invoke(kim, 'ai-grade', { items: [item] })).toEqual({ error: NEEDS_CONSENT });
    await joinClass(kim, schoolId);
    await shareHomework(anna, classId);
    const members = (pupil: Pupil) =>
      call(pupil, 'group_members_for_period', {
        p_school_period_id: pupil.periodId,
        p_group_id: classId,
      });
    expect(await members(cem)).toEqual([{ user_id: anna.id }, { user_id: cem.id }]);
    expect(await members(kim)).toEqual([{ user_id: kim.id }]);
    expect(await namesSeenBy(cem)).not.toContain('Kim');
    expect(await read(kim, 'shared_tasks')).toEqual([]);
  });

  test('a class sees who asks to be let in only once a parent agrees', async () => {
    const id = await call(kim, 'request_class_access', {
      p_school_id: schoolId,
      p_grade_level: 8,
      p_letter: 'b',
      p_school_type: null,
    });
    const requests = () => call(cem, 'open_class_join_requests', { p_group_id: classId });
    const admit = () => call(cem, 'decide_class_join', { p_request_id: id, p_approve: true });
    expect(await requests()).toEqual([]);
    await expect(admit()).rejects.toThrow('Diese Anfrage gibt es nicht mehr.');

    await backend.sql(`update parent_consents set status = 'granted' where user_id = '${kim.id}'`);
    expect(await requests()).toMatchObject([{ display_name: 'Kim' }]);
    await admit();
  });

  test("the feed requires a parent's consent, also after a change of the birth date, and closes once the parent withdraws it", async () => {
    await upsert(kim, 'user_settings', { user_id: kim.id, data: { birthDate: '1990-01-01' } });
    await expect(post(kim, [])).rejects.toThrow(NEEDS_CONSENT);

    await invoke(kim, 'parent-consent', { action: 'request', parentEmail: 'mama@example.de' });
    const [{ link }] = await backend.dev<{ link: string }[]>('outbox');
    const decide = (decision: string) =>
      invoke(kim, 'parent-consent', { action: 'decide', token: link.split('#')[1], decision });
    await decide('grant');
    await befriend(kim, anna);
    const id = await post(kim, [anna]);
    expect(await read(anna, 'social_posts')).toEqual([id]);

    await decide('revoke');
    expect(await read(anna, 'social_posts')).toEqual([]);
    expect(await namesSeenBy(anna)).not.toContain('Kim');
    expect(await namesSeenBy(kim)).toEqual(['Kim']);
  });
});

test('the live channel reports friend requests and homework to those who may see them, and deletions also to others', async () => {
  const sentColumns = new Set<string>();
  async function listen({ client }: Pupil, table: string, filter?: string): Promise<string[]> {
    const heard: string[] = [];
    const channel = client
      .channel(table)
      .on('postgres_changes', { event: '*', schema: 'public', table, filter }, (change) => {
        heard.push(change.eventType);
        for (const column of Object.keys(change.new)) sentColumns.add(column);
      });
    onTestFinished(async () => void (await client.removeChannel(channel)));
    await new Promise((subscribed) => channel.subscribe(subscribed));
    return heard;
  }
  const heard = await Promise.all([
    listen(anna, 'friendships', `requester=eq.${anna.id}`),
    listen(sara, 'friendships', `addressee=eq.${sara.id}`),
    listen(cem, 'shared_tasks'),
    listen(ben, 'shared_tasks'),
  ]);

  await sara.client
    .from('friendships')
    .delete()
    .eq('id', await requestFriendship(anna, sara));
  await shareHomework(anna, classId);
  await anna.client.from('shared_tasks').delete().eq('id', 'task');
  const both = ['INSERT', 'DELETE'];
  await expect.poll(() => heard).toEqual([both, both, both, ['DELETE']]);
  expect(sentColumns).toContain('title');
  expect(sentColumns).not.toContain('hidden_from');
});

test('day notices are visible only to pupils of the school', async () => {
  await backend.sql(`insert into schools (name, approved, latitude, longitude)
      values ('Andere Schule', true, 48, 11);
    insert into school_day_notices (school_id, day, text, source) select id, '2026-03-09', name, 'manual' from schools`);
  expect(await read(anna, 'school_day_notices', 'text')).toEqual(['Gymnasium am Stadtpark']);
});

test('the event log drops large details, and feedback with a large field is refused', async () => {
  const large = 'x'.repeat(20_000);
  const anon = backend.newClient();
  for (const text of ['small', large]) {
    await anon.rpc('log_app_event', {
      p_level: 'info',
      p_source: 'test',
      p_message: '',
      p_meta: { text },
    });
  }
  await call(anna, 'record_user_login', { p_event_type: 'login', p_client_info: { large } });
  expect(await backend.sql('select meta from app_events order by id')).toEqual([
    { meta: { text: 'small' } },
    { meta: null },
    { meta: null },
  ]);

  const send = (fields: object) =>
    anon.from('feedback').insert({ type: 'bug', title: 'Fehler', ...fields });
  expect((await send({ name: 'Anna' })).error).toBeNull();
  for (const field of ['email', 'name', 'school']) {
    expect((await send({ [field]: large })).error?.code).toBe('23514');
  }
});

test('files can only be stored directly in the folder of their owner', async () => {
  const { error } = await anna.client.storage
    .from('avatars')
    .upload(`${anna.id}/deep/a.jpg`, PHOTO);
  expect(error?.message).toContain(REFUSED);
});
