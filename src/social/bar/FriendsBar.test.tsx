import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { FriendActivity } from '../presence/friendActivity.ts';
import { sendNudge } from '../presence/presenceService.ts';
import { usePresenceStore } from '../presence/usePresenceStore.ts';
import { FriendStoryStrip } from './FriendStoryStrip.tsx';
import { FriendsBar } from './FriendsBar.tsx';
import { useNudges } from './useNudges.ts';

vi.mock('../presence/presenceService.ts');
vi.mock('../presence/useFriendActivities.ts', () => ({
  useFriendActivities: (now: Date) =>
    new Map<string, FriendActivity>([
      ['demo-jonas', { kind: 'break', until: '09:50', remainingMin: 5, nextSubject: 'Kunst' }],
      [
        'demo-leon',
        { kind: 'lesson', subject: 'Physik', until: '10:35', remainingMin: 9, progressPct: 80 },
      ],
      ['demo-sophie', { kind: 'studying', mode: 'timer', startedAt: now.getTime() - 3_900_000 }],
    ]),
}));

const friends = demoFriends();
const tap = (name: string) =>
  fireEvent.click(screen.getByRole('button', { name: new RegExp(`^${name} –`) }));
const popover = () => screen.queryByRole('dialog')?.textContent;

beforeEach(() => {
  useAppStore.setState({ authUser: { id: 'me', email: 'me@schule.test' }, friends });
  usePresenceStore.setState({ nudgeable: new Set(friends.map(({ userId }) => userId)) });
});
afterEach(() => vi.useRealTimers());

test('the bar groups the friends, who can be nudged in a break, but not during a lesson', () => {
  renderBar();
  expect(
    screen.getAllByRole('heading', { level: 3 }).map((heading) => heading.textContent),
  ).toEqual(['Lernt gerade · 1', 'Im Unterricht · 2', 'Gerade frei · 1']);
  tap('Sophie');
  expect(popover()).toContain('lernt Allgemein · seit 1 h 5 min');
  tap('Leon');
  expect(screen.queryByRole('button', { name: 'Anstupsen' })).toBeNull();
  tap('Jonas');
  expect(popover()).toContain('dann Kunst');
  screen.getByRole('button', { name: 'Anstupsen' });
});

test.each<[cause: string, happen: () => void]>([
  ['a second tap', () => tap('Emma')],
  ['a press elsewhere', () => fireEvent.pointerDown(document.body)],
  ['a scroll of an inner list', () => fireEvent.scroll(screen.getByText('Gerade frei · 1'))],
  ['Escape', () => fireEvent.keyDown(document.body, { key: 'Escape' })],
])('the card closes on %s', (_cause, happen) => {
  renderBar();
  tap('Emma');
  expect(popover()).toContain('Gerade nichts los');
  happen();
  expect(popover()).toBeUndefined();
});

test('the strip shows the busiest friends first', () => {
  render(<FriendStoryStrip onOpenMyProfile={() => {}} onAddFriend={() => {}} />);
  const captions = screen.getAllByRole('button').map((button) => button.lastChild?.textContent);
  expect(captions).toEqual(['Dein Profil', 'Sophie', 'Leon', 'Jonas', 'Emma', '+ Freunde']);
});

test('the outcome of each nudge is shown equally long, whatever nudges follow', async () => {
  vi.useFakeTimers();
  vi.mocked(sendNudge)
    .mockResolvedValueOnce({ delivered: 1 })
    .mockResolvedValueOnce({ delivered: 0 })
    .mockRejectedValueOnce(new Error());
  const { result } = renderHook(useNudges);
  const states = () => ['a', 'b', 'c'].map(result.current.stateOf);

  for (const id of ['a', 'b', 'c']) {
    await act(() => result.current.nudge(id));
    act(() => vi.advanceTimersByTime(700));
  }
  expect(states()).toEqual(['sent', 'undelivered', 'error']);
  act(() => vi.advanceTimersByTime(300));
  expect(states()).toEqual(['idle', 'undelivered', 'error']);
});

function renderBar() {
  render(<FriendsBar collapsed={false} onToggleCollapsed={() => {}} />, { wrapper: MemoryRouter });
}
