import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { newId } from '#/data/base/newId.ts';
import { notifySocial } from '#/data/services/socialNotifyService.ts';
import {
  befriend,
  createPupils,
  type Pupil,
  type Pupils,
} from '../../../backend/testing/pupils.ts';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { FeedNeedsAccountError } from './feedAccountService.ts';
import type { CommentDraft } from './feedPosts.ts';
import { loadFeed } from './feedService.ts';
import {
  createComment,
  createPost,
  deletePost,
  type PostInput,
  reactToComment,
  reactToPost,
  setPostLike,
} from './feedWriteService.ts';
import { photoPathFromUrl, signFeedPhotoUrls } from './photos/feedPhotoService.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('#/data/clients/backend.ts', () => ({ openBackend: async () => account.client }));
vi.mock('#/data/services/socialNotifyService.ts');

const buildPost = (fields?: Partial<PostInput>): PostInput => ({
  id: newId(),
  subject: null,
  caption: 'Gelernt',
  studyMin: 37.6,
  streak: 0,
  ...fields,
});
const buildComment = (text: string, parentId: string | null = null): CommentDraft => ({
  id: newId(),
  text,
  parentId,
});

let backend: TestBackend;
let pupils: Pupils;

beforeAll(async () => {
  backend = await startTestBackend();
  pupils = await createPupils(backend);
  await befriend(pupils.anna, pupils.cem);
});
beforeEach(async () => {
  await backend.sql('delete from social_posts');
  actAs(pupils.anna);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  setClock(null);
});
afterAll(() => backend.close());

test('a post is shown to its audience only, with its likes, reactions and comments', async () => {
  const { anna, ben, cem } = pupils;
  const { id } = await createPost(buildPost(), [anna.id, ben.id, ben.id, '']);
  await reactToPost(id, '👍', null);
  actAs(cem);
  expect(await loadedPosts()).toEqual([]);

  actAs(ben);
  await setPostLike(id, true);
  // Again from a second device, where the post was loaded before the first like.
  await setPostLike(id, true);
  await reactToPost(id, '👍', null);
  await reactToPost(id, '🔥', '👍');
  const question = await createComment(id, buildComment('Wie?'));
  actAs(anna);
  await createComment(id, buildComment('So.', question.id));
  await reactToComment(question.id, '🌱', null);

  expect(await loadedPosts()).toMatchObject([
    {
      authorName: 'Anna',
      mine: true,
      studyMin: 38,
      likeCount: 1,
      myLiked: false,
      reactions: { '👍': 1, '🔥': 1 },
      myReaction: '👍',
      comments: [
        { authorName: 'Ben', mine: false, reactions: { '🌱': 1 }, myReaction: '🌱' },
        { text: 'So.', mine: true, parentAuthorName: 'Ben' },
      ],
    },
  ]);
});

test.each<[change: string, fields: Partial<PostInput>, hasLike: boolean]>([
  ['completes the first', {}, true],
  ['with another text replaces the first', { caption: 'Fertig' }, false],
  ['with another subject replaces the first', { subject: 'Mathe' }, false],
])('a second try %s', async (_change, fields, hasLike) => {
  const { anna, ben } = pupils;
  const post = buildPost();
  await createPost(post, [ben.id]);
  const comment = buildComment('Super');
  await setPostLike(post.id, true);
  await createPost({ ...post, ...fields }, [ben.id, anna.id]);
  await createComment(post.id, comment);
  await createComment(post.id, comment);
  await createComment(post.id, { ...comment, text: 'Sehr gut' });

  actAs(ben);
  expect(await loadedPosts()).toMatchObject([
    { caption: 'Gelernt', ...fields, likeCount: hasLike ? 1 : 0, comments: [{ text: 'Sehr gut' }] },
  ]);
});

test('a second try takes the post from a friend who should not see it after all', async () => {
  const { ben, cem } = pupils;
  const post = buildPost();
  await createPost(post, [ben.id]);
  await createPost(post, [cem.id]);
  actAs(ben);
  expect(await loadedPosts()).toEqual([]);
  actAs(cem);
  expect(await loadedPosts()).toHaveLength(1);
});

test('nobody can replace the post or comment of a friend', async () => {
  const post = buildPost();
  const comment = buildComment('Meins');
  await createPost(post, [pupils.ben.id]);
  await createComment(post.id, comment);
  actAs(pupils.ben);
  await createPost({ ...post, caption: 'Bens' }, []).catch(() => {});
  await createComment(post.id, { ...comment, text: 'Bens' }).catch(() => {});
  expect(await loadedPosts()).toMatchObject([
    { caption: 'Gelernt', comments: [{ text: 'Meins' }] },
  ]);
});

test('taking a reaction back removes it and notifies nobody', async () => {
  const { id } = await createPost(buildPost(), []);
  await reactToPost(id, '🔥', null);
  vi.mocked(notifySocial).mockClear();

  expect(await reactToPost(id, '🔥', '🔥')).toBeNull();
  expect((await loadedPosts())[0].reactions).toEqual({});
  expect(notifySocial).not.toHaveBeenCalled();
});

test('a post whose audience cannot be stored is not stored either, and nobody is notified', async () => {
  await expect(createPost(buildPost(), ['no-user-id'])).rejects.toThrow('Post fehlgeschlagen');
  expect(await loadedPosts()).toEqual([]);
  expect(notifySocial).not.toHaveBeenCalled();
});

test('an empty feed needs one request, and any number of posts at most seven', async () => {
  const requests = vi.spyOn(globalThis, 'fetch');
  await loadFeed();
  expect(requests).toHaveBeenCalledTimes(1);

  for (const name of ['a', 'b', 'c']) {
    const { id } = await createPost(buildPost({ photoUrl: await uploadPhoto(name) }), []);
    await createComment(id, buildComment(name));
  }
  // By then, the photos' URLs from `createPost` have expired, and new ones are requested.
  setClock(Date.now() + 120 * MINUTE_MS);
  requests.mockClear();
  const posts = await loadedPosts();
  expect(requests).toHaveBeenCalledTimes(7);
  expect(await (await fetch(posts[0].photoUrl ?? '')).text()).toBe('c');
});

test('a signed URL is reused while more than five minutes are left', async () => {
  const path = await uploadPhoto('reused');
  const requests = vi.spyOn(globalThis, 'fetch');
  const countAfter = async (minutes: number) => {
    setClock(minutes * MINUTE_MS);
    await signFeedPhotoUrls([path, null, `https://old/object/public/social-photos/${path}?t=5`]);
    return requests.mock.calls.length;
  };
  expect([await countAfter(0), await countAfter(54), await countAfter(56)]).toEqual([1, 1, 2]);
});

test('a malformed photo address does not throw', () => {
  expect(photoPathFromUrl('https://old/object/public/social-photos/u/100%.jpg')).toBe('u/100%.jpg');
});

test("a friend's many newer posts hide neither older ones nor an author's own", async () => {
  const own = await createPost(buildPost(), []);
  await createComment(own.id, buildComment('Alt'));
  await backend.sql(`insert into social_posts (user_id, caption) select '${pupils.ben.id}', 'Neu' from generate_series(1, 29);
    insert into social_post_audience select id, '${pupils.anna.id}' from social_posts where user_id <> '${pupils.anna.id}'`);

  const newest = await loadFeed();
  expect([newest.posts.length, newest.olderCount]).toEqual([25, 5]);
  const all = await loadFeed(50);
  expect([all.posts.length, all.olderCount]).toEqual([30, 0]);
  const comments = [{ text: 'Alt' }];
  expect(all.posts.at(-1)).toMatchObject({ id: own.id, comments });
  expect(await loadFeed(25, pupils.anna.id)).toMatchObject({
    posts: [{ comments }],
    olderCount: 0,
  });
});

test.each([
  [450, ['Erster', 'Frage', 'Neuester']],
  [1200, ['Frage', 'Neuester']],
])(
  '%i comments below one post hide neither its newest nor those of another',
  async (count, shown) => {
    const question = await createPost(buildPost(), []);
    await createComment(question.id, buildComment('Frage'));
    const { id } = await createPost(buildPost(), []);
    await backend.sql(`insert into social_comments (post_id, user_id, text, created_at)
    select '${id}', '${pupils.anna.id}', case n when 1 then 'Erster' when ${count} then 'Neuester' else 'Hi' end,
      now() + n * interval '1 second' from generate_series(1, ${count}) n`);
    const texts = (await loadedPosts()).toReversed().flatMap(({ comments }) => comments);
    expect(
      texts
        .map(({ text }) => text)
        .filter((text) => text !== 'Hi')
        .sort(),
    ).toEqual(shown);
    expect(texts.at(-1)?.text).toBe('Neuester');
  },
);

test('offline, loading the feed fails', async () => {
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  await expect(loadFeed()).rejects.toThrow('Keine Verbindung');
});

test.each(['user_profiles', 'social_comments', 'social_post_likes'])(
  'loading the feed fails when %s cannot be read, and works again afterwards',
  async (table) => {
    await createPost(buildPost(), []);
    await backend.dev('answers', {
      target: `tables/${table}`,
      status: 500,
      json: { message: 'x' },
    });
    await expect(loadFeed()).rejects.toThrow('x');
    expect((await loadedPosts())[0].authorName).toBe('Anna');
  },
);

test('writing to the feed needs an account', async () => {
  account.client = backend.newClient();
  await expect(deletePost('any')).rejects.toThrow(FeedNeedsAccountError);
});

async function loadedPosts() {
  return (await loadFeed()).posts;
}

function actAs(pupil: Pupil) {
  account.client = pupil.client;
}

async function uploadPhoto(content: string): Promise<string> {
  const { id, client } = pupils.anna;
  const path = `${id}/${content}.jpg`;
  await client.storage
    .from('social-photos')
    .upload(path, new Blob([content], { type: 'image/jpeg' }));
  return path;
}
