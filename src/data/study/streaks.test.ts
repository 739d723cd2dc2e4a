import { expect, test } from 'vitest';
import { currentStudyStreak, longestStudyStreak, type StudyActivity } from './streaks.ts';

/** A time in October 2026. The clocks change on the 25th. */
const at = (day: number, hour = 12, minute = 0) => new Date(2026, 9, day, hour, minute).getTime();
const studied = (...times: number[]) => times.map((startedAt) => ({ startedAt, focusedMs: 1 }));

test.each<[rule: string, sessions: StudyActivity[], current: number, longest: number]>([
  ['no sessions', [], 0, 0],
  ['today is not over yet', studied(at(25), at(26)), 2, 2],
  ['a whole day without studying ends the streak', studied(at(24), at(25)), 0, 2],
  ['over the clock change', studied(at(27), at(25, 23, 50), at(24), at(26, 0), at(25, 0)), 4, 4],
  ['an earlier run was longer', studied(at(1), at(2), at(3), at(27)), 1, 3],
  ['only focused time counts', [...studied(at(27)), { startedAt: at(26), focusedMs: 0 }], 1, 1],
])('streaks on the 27th: %s', (_rule, sessions, current, longest) => {
  expect(currentStudyStreak(sessions, at(27, 20))).toBe(current);
  expect(longestStudyStreak(sessions)).toBe(longest);
});
