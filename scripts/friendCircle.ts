import type { Page } from 'playwright-core';
import { studyDayKey, weekStartMonday } from '../src/data/study/studyPeriods.ts';
import { runSql } from '../src/testing/signedInPupil.ts';

interface CircleFriend {
  name: string;
  /** How long the friend has studied this week. */
  minutes: number;
  streak: number;
  /** What the friend is studying at the moment. */
  studies?: { subject: string; color: string; sinceMin: number };
}

const FRIENDS: CircleFriend[] = [
  {
    name: 'Emma Winter',
    minutes: 262,
    streak: 12,
    studies: { subject: 'Latein', color: '#a855f7', sinceMin: 24 },
  },
  {
    name: 'Jonas Weber',
    minutes: 165,
    streak: 8,
    studies: { subject: 'Mathematik', color: '#6366f1', sinceMin: 8 },
  },
  { name: 'Sophie Lang', minutes: 118, streak: 5 },
  { name: 'Leon Fischer', minutes: 95, streak: 21 },
  { name: 'Clara Hoffmann', minutes: 40, streak: 2 },
];

interface CirclePost {
  /** The author. All numbers that stand for a friend are indexes in `FRIENDS`. */
  by: number;
  minutesAgo: number;
  subject: string;
  color: string;
  caption: string;
  studyMin: number;
  likedBy: number[];
  reactions: Record<number, string>;
  comments: { by: number; text: string }[];
}

const POSTS: CirclePost[] = [
  {
    by: 0,
    minutesAgo: 15,
    subject: 'Latein',
    color: '#a855f7',
    caption: 'Latein Grammatik & Vokabelkarten für morgen fertig! Liegt zum Mitlernen im Feed 📚',
    studyMin: 45,
    likedBy: [1, 2, 3, 4],
    reactions: { 1: '🔥', 2: '🔥', 3: '💪', 4: '👏' },
    comments: [{ by: 2, text: 'Danke dir! Rettet meine Note morgen gewaltig 🙌' }],
  },
  {
    by: 1,
    minutesAgo: 48,
    subject: 'Mathematik',
    color: '#6366f1',
    caption: 'Drei Altklausuren zu Kurvendiskussion & Extremwertaufgaben gerechnet 📐',
    studyMin: 60,
    likedBy: [0, 2],
    reactions: { 0: '💪', 2: '💪', 4: '👏' },
    comments: [],
  },
  {
    by: 3,
    minutesAgo: 110,
    subject: 'Englisch',
    color: '#0ea5e9',
    caption: 'Unit 3 Vokabeltest durch: alle 60 Wörter im Kasten 🇬🇧',
    studyMin: 30,
    likedBy: [0, 1, 4],
    reactions: { 1: '📚' },
    comments: [],
  },
];

/** Gives the account friends with posts, some of whom study at `time`, and a friend request. */
export async function addFriendCircle(page: Page, email: string, time: Date): Promise<void> {
  const [{ id: pupil }] = await runSql(page, `select id from auth.users where email = '${email}'`);
  const minutesAgo = (minutes: number) => new Date(time.getTime() - minutes * 60_000).toISOString();
  const weekStart = studyDayKey(weekStartMonday(time.getTime()));
  const ids = FRIENDS.map(() => crypto.randomUUID());
  const requester = crypto.randomUUID();

  const people = [...FRIENDS.map(({ name }) => name), 'Ben Berg'];
  const statements = [...ids, requester].flatMap((id, index) => [
    `insert into auth.users (id, email) values ('${id}', '${id}@example.de')`,
    `insert into user_settings (user_id, data) values ('${id}', '{"birthDate": "2008-01-01"}')`,
    `insert into profiles (user_id, display_name, friend_code)
     values ('${id}', '${people[index]}', '${id.slice(0, 6)}')`,
    `insert into friendships (requester, addressee, status)
     values ('${id}', '${pupil}', '${id === requester ? 'pending' : 'accepted'}')`,
  ]);
  FRIENDS.forEach(({ name, minutes, streak, studies }, index) => {
    statements.push(
      `insert into study_weekly (user_id, week_start, display_name, total_ms, streak)
       values ('${ids[index]}', '${weekStart}', '${name}', ${minutes * 60_000}, ${streak})`,
    );
    if (!studies) return;
    statements.push(
      `insert into learning_presence (user_id, subject, subject_color, mode, started_at, last_seen_at)
       values ('${ids[index]}', '${studies.subject}', '${studies.color}', 'pomodoro',
         '${minutesAgo(studies.sinceMin)}', '${minutesAgo(0)}')`,
    );
  });
  for (const post of POSTS) {
    const id = crypto.randomUUID();
    statements.push(
      `insert into social_posts (id, user_id, subject, subject_color, caption, study_min, streak, created_at)
       values ('${id}', '${ids[post.by]}', '${post.subject}', '${post.color}', '${post.caption}',
         ${post.studyMin}, ${FRIENDS[post.by].streak}, '${minutesAgo(post.minutesAgo)}')`,
      ...[pupil, ...ids].map(
        (reader) =>
          `insert into social_post_audience (post_id, user_id) values ('${id}', '${reader}')`,
      ),
      ...post.likedBy.map(
        (friend) =>
          `insert into social_post_likes (post_id, user_id) values ('${id}', '${ids[friend]}')`,
      ),
      ...Object.entries(post.reactions).map(
        ([friend, emoji]) =>
          `insert into social_reactions (post_id, user_id, emoji)
           values ('${id}', '${ids[Number(friend)]}', '${emoji}')`,
      ),
      ...post.comments.map(
        ({ by, text }) =>
          `insert into social_comments (post_id, user_id, text, created_at)
           values ('${id}', '${ids[by]}', '${text}', '${minutesAgo(post.minutesAgo - 5)}')`,
      ),
    );
  }
  for (const statement of statements) await runSql(page, statement);
}
