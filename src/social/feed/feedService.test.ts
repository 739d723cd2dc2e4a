import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { notifySocial } from '#/data/services/socialNotifyService.ts';
import {
  befriend,
  createPupils,
  type Pupil,
  type Pupils,
} from '../../../backend/testing/pupils.ts';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { FeedNeedsAccountError } from './feedAccountService.ts';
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

const POST: PostInput = { subject: null, caption: 'Gelernt', studyMin: 37.6, streak: 0 };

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
  const { id } = await createPost(POST, [anna.id, ben.id, ben.id, '']);
  await reactToPost(id, '👍', null);
  actAs(cem);
  expect(await loadedPosts()).toEqual([]);

  actAs(ben);
  await setPostLike(id, true);
  // Again from a second device, where the post was loaded before the first like.
  await setPostLike(id, true);
  await reactToPost(id, '👍', null);
  await reactToPost(id, '🔥', '👍');
  const question = await createComment(id, 'Wie?', null);
  actAs(anna);
  await createComment(id, 'So.', question.id);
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

test('taking a reaction back removes it and notifies nobody', async () => {
  const { id } = await createPost(POST, []);
  await reactToPost(id, '🔥', null);
  vi.mocked(notifySocial).mockClear();

  expect(await reactToPost(id, '🔥', '🔥')).toBeNull();
  expect((await loadedPosts())[0].reactions).toEqual({});
  expect(notifySocial).not.toHaveBeenCalled();
});

test('a post whose audience cannot be stored is deleted, and nobody is notified', async () => {
  await expect(createPost(POST, ['no-user-id'])).rejects.toThrow('Sichtbarkeit konnte nicht');
  expect(await loadedPosts()).toEqual([]);
  expect(notifySocial).not.toHaveBeenCalled();
});

test('an empty feed needs one request, and any number of posts at most seven', async () => {
  const requests = vi.spyOn(globalThis, 'fetch');
  await loadFeed();
  expect(requests).toHaveBeenCalledTimes(1);

  for (const name of ['a', 'b', 'c']) {
    const { id } = await createPost({ ...POST, photoUrl: await uploadPhoto(name) }, []);
    await createComment(id, name, null);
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
  const own = await createPost(POST, []);
  await createComment(own.id, 'Alt', null);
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
    const question = await createPost(POST, []);
    await createComment(question.id, 'Frage', null);
    const { id } = await createPost(POST, []);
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
    await createPost(POST, []);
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
