import { now } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { DEMO_FRIENDS } from '#/data/demo/demoFriends.ts';
import type { FeedPost } from './feedPosts.ts';

export const DEMO_FEED_POSTS: FeedPost[] = [
  {
    id: 'demo-p-1',
    ...writtenBy(0, 15),
    subject: 'Latein',
    subjectColor: '#a855f7',
    caption: 'Latein Grammatik & Vokabelkarten für morgen fertig! Liegt zum Mitlernen im Feed 📚',
    studyMin: 45,
    streak: 12,
    reactions: { '🔥': 16, '💪': 8, '👏': 5 },
    myReaction: '🔥',
    likeCount: 16,
    myLiked: true,
    comments: [
      {
        id: 'demo-c-1',
        ...writtenBy(3, 10),
        text: 'Danke dir! Rettet meine Note morgen gewaltig 🙌',
        parentId: null,
        reactions: { '👍': 4 },
        myReaction: null,
      },
    ],
  },
  {
    id: 'demo-p-2',
    ...writtenBy(1, 48),
    subject: 'Mathematik',
    subjectColor: '#6366f1',
    caption:
      'Mathe-Prüfung vorbereitet: 3 Altklausuren zu Kurvendiskussion & Extremwertaufgaben gerechnet 📐',
    studyMin: 60,
    streak: 8,
    reactions: { '💪': 9, '👏': 7 },
    myReaction: null,
    likeCount: 11,
    myLiked: false,
    comments: [],
  },
  {
    id: 'demo-p-3',
    ...writtenBy(2, 110),
    subject: 'Englisch',
    subjectColor: '#0ea5e9',
    caption: 'Unit 3 Vokabeltest durch: alle 60 Wörter im Kasten 🇬🇧',
    studyMin: 30,
    streak: 21,
    reactions: { '🔥': 14, '📚': 6 },
    myReaction: null,
    likeCount: 14,
    myLiked: true,
    comments: [],
  },
];

function writtenBy(friendIndex: number, minutesAgo: number) {
  const { userId, displayName } = DEMO_FRIENDS[friendIndex];
  const createdAt = now() - minutesAgo * MINUTE_MS;
  return { userId, authorName: displayName, createdAt, mine: false };
}
