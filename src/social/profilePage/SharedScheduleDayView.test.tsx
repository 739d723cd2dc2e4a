/*
 * Checks that the rotation week decides which of two simultaneous lessons is marked as running.
 */
import { render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { SharedScheduleDayView } from './SharedScheduleDayView.tsx';

// The clock is shared by the whole module, so a fixed time would leak into later tests.
afterEach(() => setClock(null));

test('of two lessons at the same time, only the one of the current week is running', () => {
  // A Monday, and the rotation's anchor with index 0, hence week A. At 08:15, a lesson that ends
  // at 08:45 has 30 minutes left.
  setClock(new Date('2026-10-12T08:15').getTime());
  const lesson = { weekday: 1, start: '08:00', end: '08:45' };
  const timetable = {
    version: 1 as const,
    subjects: [buildSubject({ id: 'k', name: 'Kunst' }), buildSubject({ id: 'm', name: 'Musik' })],
    lessons: [
      { ...lesson, id: 'a', subjectId: 'k', weeks: ['A'] },
      { ...lesson, id: 'b', subjectId: 'm', weeks: ['B'] },
    ],
    weekRotation: {
      pattern: ['A', 'B'],
      anchorMonday: '2026-10-12',
      anchorIndex: 0,
      skipHolidayWeeks: false,
    },
  };
  render(<SharedScheduleDayView timetable={timetable} name="Emma" isMe={false} />);
  const running = screen.getAllByText('läuft').map((badge) => badge.closest('li')?.textContent);
  // Exactly one row has the badge; Musik, in week B, has none.
  expect(running).toEqual([expect.stringMatching(/^Kunst.*noch 30 min$/)]);
});
