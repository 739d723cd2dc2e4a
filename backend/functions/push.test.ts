import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import {
  befriend,
  block,
  call,
  comment,
  createPupils,
  invoke,
  joinClass,
  type Pupil,
  post,
  requestFriendship,
  shareHomework,
  upsert,
} from '../testing/pupils.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';
import type { PushPayload } from './context.ts';

let backend: TestBackend;
let anna: Pupil, ben: Pupil, cem: Pupil, sara: Pupil, kim: Pupil;
let schoolId: string, classId: string;

beforeAll(async () => {
  backend = await startTestBackend();
});
beforeEach(async () => {
  await backend.reset();
  ({ anna, ben, cem, sara, kim, schoolId, classId } = await createPupils(backend));
  // `periodId` is the pupil's name, so each endpoint says whose it is.
  for (const pupil of [anna, ben, cem, sara, kim]) await subscribe(pupil, pupil.periodId);
});
afterAll(() => backend.close());

const outbox = () => backend.dev<{ endpoint: string; payload: PushPayload }[]>('outbox');

function subscribe(pupil: Pupil, p_endpoint: string): Promise<void> {
  const keys = { p_p256dh: 'key', p_auth: 'secret', p_user_agent: 'x'.repeat(200) };
  return call(pupil, 'save_push_subscription', { p_endpoint, ...keys });
}

async function notifiedBy(pupil: Pupil, body: object): Promise<string[]> {
  const before = (await outbox()).length;
  expect(await invoke(pupil, 'social-notify', body)).toEqual({ ok: true });
  return (await outbox())
    .slice(before)
    .map(({ endpoint }) => endpoint)
    .sort();
}

test('a browser gets notifications only for the pupil who last switched them on there', async () => {
  expect(await call(anna, 'friends_with_push')).toEqual([{ user_id: ben.id }]);
  await subscribe(sara, 'Ben');
  expect(await call(anna, 'friends_with_push')).toEqual([]);
});

test('a nudge reaches all devices of a friend, and nobody else', async () => {
  const nudge = (to: Pupil, message?: string) =>
    invoke(anna, 'nudge', { toUserId: to.id, message });
  await subscribe(ben, 'Tablet');
  expect(await nudge(ben, 'Lern mit mir!')).toEqual({ delivered: 2 });

  expect(await nudge(cem)).toEqual({ error: 'Ihr seid nicht befreundet.' });
  for (const message of ['x'.repeat(161), 'Du Arsch']) {
    expect(await nudge(ben, message)).toEqual({
      error: 'Diese Nachricht kann nicht gesendet werden.',
    });
  }
  await block(ben, anna);
  expect(await nudge(ben)).toEqual({ error: 'Ihr seid nicht befreundet.' });
  const message = {
    userId: ben.id,
    payload: { title: 'Anna stupst dich an', body: 'Lern mit mir!' },
  };
  expect(await outbox()).toMatchObject([message, message]);
});

test('a pupil who has switched notifications off gets no push messages', async () => {
  const postId = await post(anna, [ben]);
  const answers = [];
  for (const enabled of [false, true]) {
    const data = { notifications: { enabled } };
    await upsert(ben, 'user_settings', { user_id: ben.id, data });
    answers.push({
      shown: await call(anna, 'friends_with_push'),
      nudged: await invoke(anna, 'nudge', { toUserId: ben.id }),
      told: await notifiedBy(anna, { type: 'post', postId }),
    });
  }
  expect(answers).toEqual([
    { shown: [], nudged: { delivered: 0 }, told: [] },
    { shown: [{ user_id: ben.id }], nudged: { delivered: 1 }, told: ['Ben'] },
  ]);
});

describe('social-notify', () => {
  test('notifies the pupils concerned, but only if the caller really did what is announced', async () => {
    const accepted = await befriend(sara, anna);
    const postId = await post(anna, [ben, sara]);
    const commentId = await comment(ben, postId);
    await upsert(ben, 'social_reactions', { post_id: postId, user_id: ben.id, emoji: '🔥' });
    await upsert(sara, 'social_comment_reactions', {
      comment_id: commentId,
      user_id: sara.id,
      emoji: '🔥',
    });
    const admission = {
      p_school_id: schoolId,
      p_grade_level: 8,
      p_letter: 'b',
      p_school_type: null,
    };
    const events: [actor: Pupil, body: object, receivers: string[]][] = [
      [sara, { type: 'friend_request', friendshipId: await requestFriendship(sara, ben) }, ['Ben']],
      [sara, { type: 'friend_request', friendshipId: accepted }, []],
      [anna, { type: 'friend_accept', friendshipId: accepted }, ['Sara']],
      [anna, { type: 'post', postId }, ['Ben', 'Sara']],
      [anna, { type: 'post', postId: 'no id' }, []],
      [ben, { type: 'reaction', postId }, ['Anna']],
      [ben, { type: 'comment', commentId }, ['Anna']],
      [
        sara,
        { type: 'comment', commentId: await comment(sara, postId, { parent_id: commentId }) },
        ['Anna', 'Ben'],
      ],
      [anna, { type: 'comment', commentId: await comment(anna, postId) }, ['Ben', 'Sara']],
      [sara, { type: 'comment_reaction', commentId }, ['Ben']],
      [
        sara,
        {
          type: 'class_join_request',
          requestId: await call(sara, 'request_class_access', admission),
        },
        ['Anna', 'Cem'],
      ],
      [
        kim,
        {
          type: 'class_join_request',
          requestId: await call(kim, 'request_class_access', admission),
        },
        [],
      ],
    ];
    for (const [actor, body, receivers] of events) {
      expect(await notifiedBy(cem, body), JSON.stringify(body)).toEqual([]);
      expect(await notifiedBy(actor, body), JSON.stringify(body)).toEqual(receivers);
    }
  });

  test('announces shared homework once, to the pupils who may see it', async () => {
    for (const pupil of [sara, kim]) await joinClass(pupil, schoolId);
    const body = { type: 'shared_task', taskId: 'task' };
    await shareHomework(anna, classId, { blocked_for: [sara.id] });
    expect(await notifiedBy(cem, body)).toEqual([]);
    expect(await notifiedBy(anna, body)).toEqual(['Cem']);
    expect(await outbox()).toMatchObject([{ payload: { body: 'Mathe: S. 42', url: '/planen' } }]);
    await shareHomework(anna, classId, { title: 'S. 43' });
    expect(await notifiedBy(anna, body)).toEqual([]);

    await shareHomework(anna, null, { id: 'for friends' });
    expect(await notifiedBy(anna, { ...body, taskId: 'for friends' })).toEqual(['Ben']);
  });

  test("obeys the receiver's switches, quiet hours and blocks", async () => {
    const body = { type: 'post', postId: await post(anna, [ben]) };
    const allDay = { from: '00:00', to: '24:00' };
    const cases: [notifications: object, receivers: string[]][] = [
      [{ social: { posts: false } }, []],
      [{ social: { comments: false } }, ['Ben']],
      [{ quietHours: { enabled: true, ...allDay } }, []],
      [{ quietHours: { enabled: false, ...allDay } }, ['Ben']],
    ];
    for (const [notifications, receivers] of cases) {
      await upsert(ben, 'user_settings', { user_id: ben.id, data: { notifications } });
      expect(await notifiedBy(anna, body)).toEqual(receivers);
    }
    const quiet = { quietHours: { enabled: true, ...allDay } };
    await upsert(ben, 'user_settings', { user_id: ben.id, data: { notifications: quiet } });
    expect(await invoke(anna, 'nudge', { toUserId: ben.id })).toEqual({ delivered: 0 });
    await block(ben, anna);
    expect(await notifiedBy(anna, body)).toEqual([]);
  });
});
