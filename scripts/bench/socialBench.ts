/*
 * Compares how long one pupil's requests take in a small and a large backend, to show whether they
 * depend on users outside the pupil's class. `backendWith` fills both by the same rules, so the
 * pupil's own surroundings are equally big and only the rest grows. Each entry of `READS` first
 * runs once on both to compare row counts, then in alternating timed rounds, whose medians are
 * printed with their ratio.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { startTestBackend, type TestBackend } from '../../backend/testing/startTestBackend.ts';
import { median, ms, ratio, time } from './figures.ts';

const ROUNDS = 21;
const CLASS_SIZE = 20;
/**
 * Must be a multiple of `CLASS_SIZE`, so that each class is full: 2000 / 20 gives 100 classes,
 * against one in the small backend. Pupils of a partly filled class could have fewer friends.
 */
const MANY_USERS = 2000;

type Read = (client: SupabaseClient) => Promise<unknown[]>;

/** The app's requests for social data. */
const READS: Record<string, Read> = {
  feed: readFeed,
  friends: async (client) => (await client.rpc('friend_overview').throwOnError()).data.friendships,
  'shared homework': readSharedHomework,
};

/** Whether one pupil's reads slow down with the number of other users. */
export async function benchSocial(): Promise<void> {
  const few = await backendWith(CLASS_SIZE);
  const many = await backendWith(MANY_USERS);
  for (const [name, read] of Object.entries(READS)) {
    const found = (await read(few.client)).length;
    // Equal counts above zero show that both sides return comparable data; a read that finds
    // nothing would give a meaningless time.
    if (found === 0 || (await read(many.client)).length !== found)
      throw new Error(`${name}: the backends return nothing, or different numbers of rows`);

    // Both are measured alternately, so that other work of the machine slows both equally.
    const floors: number[] = [];
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      floors.push(await time(() => read(few.client)));
      times.push(await time(() => read(many.client)));
    }
    const [floor, value] = [median(floors), median(times)];
    console.log(
      `Reading ${name} among ${MANY_USERS} users: ${ms(value)}, ${ratio(value, floor)} as long as among ${CLASS_SIZE} (${ms(floor)}). Goal: at most 2 times.`,
    );
  }
  await Promise.all([few.backend.close(), many.backend.close()]);
}

async function readFeed(client: SupabaseClient) {
  const posts = await rowsOf(
    client.from('social_posts').select().order('created_at', { ascending: false }).limit(25),
  );
  const ofPosts = (table: string) =>
    rowsOf(
      client
        .from(table)
        .select()
        .in(
          'post_id',
          posts.map(({ id }) => id),
        ),
    );
  // Only the comments are used further on, so their table must stay first in the list. The other
  // two are read just for the time they take.
  const [comments] = await Promise.all(
    ['social_comments', 'social_reactions', 'social_post_likes'].map(ofPosts),
  );
  await rowsOf(
    client
      .from('social_comment_reactions')
      .select()
      .in(
        'comment_id',
        comments.map(({ id }) => id),
      ),
  );
  await readProfiles(
    client,
    [...posts, ...comments].map(({ user_id }) => user_id),
  );
  return posts;
}

async function readSharedHomework(client: SupabaseClient) {
  const { data } = await client.auth.getSession();
  // `backendWith` gives each school period the id of its user, so the user id serves as the period
  // id. Its shared tasks have `created_at` 1, just above the 0 sent here.
  const period = { p_school_period_id: data.session?.user.id, p_since: 0 };
  return (await client.rpc('homework_overview', period).throwOnError()).data.tasks;
}

/**
 * One user can have written several of the posts and comments, so the set removes repeated ids
 * before the request.
 */
function readProfiles(client: SupabaseClient, ids: string[]) {
  return rowsOf(
    client
      .from('user_profiles')
      .select('user_id,display_name,avatar_url')
      .in('user_id', [...new Set(ids)]),
  );
}

async function rowsOf<Row>(
  query: PromiseLike<{ data: Row[] | null; error: Error | null }>,
): Promise<Row[]> {
  const { data, error } = await query;
  // An empty list is truthy and is returned as it is; only null data throws.
  if (!data) throw error;
  return data;
}

/** Classes of 20. Each user has ten friends in the class, shared homework and commented posts. */
async function backendWith(
  users: number,
): Promise<{ backend: TestBackend; client: SupabaseClient }> {
  const backend = await startTestBackend();
  const { client } = await backend.signUp('pupil@example.de');
  // Numbering starts at 2 because the signed-up pupil is the first user. Seats wrap round: seat 18
  // sends requests to 19, 0, 1, 2 and 3 and gets them from 13 to 17, which makes ten friends and
  // no pair twice. `answers` holds one random audience member per post, reused for its like,
  // reaction and comment. The first `analyze` gives the query planner statistics before the
  // audience join, the second covers the tables filled after it.
  await backend.sql(`
    insert into auth.users (email) select n || '@example.de' from generate_series(2, ${users}) n;
    create temp table pupils as select id, n / ${CLASS_SIZE} as class, n % ${CLASS_SIZE} as seat
      from (select id, row_number() over (order by id) - 1 as n from auth.users) numbered;
    insert into parent_consents (user_id, birth_date) select id, '2000-01-01' from pupils;
    insert into profiles select id, 'Pupil', row_number() over () from pupils;
    insert into groups (id, school_id, kind, name)
      select distinct md5(class::text)::uuid, s.id, 'klasse', class from pupils, schools s;
    insert into school_periods (id, user_id, school_year_id, kind, created_at, updated_at)
      select id, id, 'year', 'regular', now(), now() from pupils;
    insert into school_period_memberships select id, md5(class::text)::uuid, id from pupils;
    insert into friendships (requester, addressee, status) select a.id, b.id, 'accepted'
      from pupils a join pupils b using (class) where (b.seat - a.seat + ${CLASS_SIZE}) % ${CLASS_SIZE} between 1 and 5;
    insert into shared_tasks (id, owner_user_id, title, kind, created_at)
      select gen_random_uuid(), id, 'S. 42', 'hausaufgabe', 1 from pupils, generate_series(1, 5);
    insert into social_posts (user_id, caption, created_at)
      select id, 'Gelernt', now() - random() * interval '30 days' from pupils, generate_series(1, 5);
    analyze;
    insert into social_post_audience select s.id, f.other_id from social_posts s join private.friendship_sides f using (user_id);
    create temp table answers as select distinct on (post_id) * from social_post_audience order by post_id, random();
    insert into social_post_likes select * from answers;
    insert into social_reactions select *, '🔥' from answers;
    insert into social_comments (post_id, user_id, text) select *, 'Super' from answers;
    insert into social_comment_reactions select id, user_id, '🔥' from social_comments;
    analyze`);
  return { backend, client };
}
