import { act, fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { resolveSubPage, tabLabelForPath } from './mainTabs.ts';
import { NavigationTabBar } from './NavigationTabBar.tsx';
import { listenForScrollToTop } from './scrollToTop.ts';

const flags = vi.hoisted(() => ({ social: true }));
vi.mock('#/data/hooks/useFeatureFlags.ts', () => ({ useFeatureFlags: () => flags }));

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  flags.social = true;
});

let address = '';

function Bar() {
  const { pathname, search } = useLocation();
  address = pathname + search;
  const sub = resolveSubPage(pathname);
  return <NavigationTabBar active={sub?.parent.label ?? tabLabelForPath(pathname)} sub={sub} />;
}

function openAt(path: string) {
  render(
    <MemoryRouter initialEntries={[path]}>
      <Bar />
    </MemoryRouter>,
  );
}

const tab = (name: string) => screen.getByRole('button', { name });
const areQuickPicksOpen = () => screen.queryByText('Schnellwahl') !== null;

function hold(element: HTMLElement, { moveBy = 0 } = {}) {
  fireEvent.pointerDown(element, { button: 0, clientX: 50, clientY: 20 });
  fireEvent.pointerMove(element, { clientX: 50 + moveBy, clientY: 20 });
  act(() => vi.advanceTimersByTime(420));
  fireEvent.pointerUp(element);
}

function tap(element: HTMLElement) {
  fireEvent.pointerDown(element, { button: 0 });
  fireEvent.pointerUp(element);
  fireEvent.click(element);
}

test('a long press opens the quick picks, and the release does not change the page', () => {
  openAt('/');
  hold(tab('Noten'));
  fireEvent.click(tab('Noten'));
  expect(areQuickPicksOpen()).toBe(true);
  expect(address).toBe('/');

  fireEvent.click(screen.getByRole('button', { name: 'Fächer' }));
  expect(areQuickPicksOpen()).toBe(false);
  expect(address).toBe('/einstellungen?section=subjects');
});

test.each([
  ['a long press without a click event', () => hold(tab('Noten'))],
  ['a right click', () => fireEvent.contextMenu(tab('Noten'))],
])('after %s, the next tap on the tab opens its page', (_case, openQuickPicks) => {
  openAt('/');
  openQuickPicks();
  expect(areQuickPicksOpen()).toBe(true);

  tap(tab('Noten'));
  expect(areQuickPicksOpen()).toBe(false);
  expect(address).toBe('/noten');
});

test('a long press whose finger moves does not open the quick picks', () => {
  openAt('/');
  hold(tab('Noten'), { moveBy: 11 });
  expect(areQuickPicksOpen()).toBe(false);
});

test('a tap on the active tab asks its page to scroll to the top', () => {
  const onRequest = vi.fn();
  const stop = listenForScrollToTop(onRequest);
  openAt('/');
  tap(tab('Heute'));
  tap(tab('Noten'));
  expect(onRequest.mock.calls).toEqual([['/']]);
  stop();
});

test('a sub-page is marked as current beside its tab, and the tab leads back to the main page', () => {
  openAt('/noten/mathe');
  expect(screen.getByText('Fach').closest('[aria-current]')).not.toBeNull();
  expect(tab('Noten').ariaCurrent).toBeNull();
  tap(tab('Noten'));
  expect(address).toBe('/noten');
});

test('while the operators have switched Socials off, no tab and no arrow leads there', () => {
  flags.social = false;
  openAt('/lernen');
  expect(screen.queryByRole('button', { name: /Socials/ })).toBeNull();
  expect(tab('Zu Noten')).toBeDefined();
});
