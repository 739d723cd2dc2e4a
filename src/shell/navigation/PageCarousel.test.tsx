import { act, fireEvent, render } from '@testing-library/react';
import { useEffect } from 'react';
import { MemoryRouter, useLocation, useNavigate } from 'react-router';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { markDialogOpen } from '../layers/openDialogs.ts';
import { MAIN_TAB_PATHS } from './mainTabs.ts';
import { PageCarousel } from './PageCarousel.tsx';

const WIDTH = 400;

/** The pages whose effects run. */
let awake: string[] = [];
let visited: string[] = [];
let goTo: (path: string) => void;
const addressSeenBy: Record<string, string> = {};

function TestPage({ path }: { path: string }) {
  const { pathname, search } = useLocation();
  addressSeenBy[path] = pathname + search;
  useEffect(() => {
    awake.push(path);
    return () => {
      awake = awake.filter((other) => other !== path);
    };
  }, [path]);
  return <input />;
}

const PAGES = MAIN_TAB_PATHS.map((path) => <TestPage key={path} path={path} />);

function App() {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  goTo = navigate;
  useEffect(() => void visited.push(pathname), [pathname]);
  const activeIndex = MAIN_TAB_PATHS.indexOf(pathname);
  return <PageCarousel activeIndex={activeIndex} onNavigate={navigate} pages={PAGES} />;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(WIDTH);
  // Does not scroll: the tests set the scroll position themselves.
  Element.prototype.scrollTo = () => {};
  awake = [];
  visited = [];
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Renders the app. `scrollTo` simulates a scroll to a position, counted in pages. */
function openApp(path = '/') {
  const { container } = render(
    <MemoryRouter initialEntries={[path]}>
      <App />
    </MemoryRouter>,
  );
  const scroller = container.querySelector('.page-carousel') as HTMLElement;
  scroller.scrollLeft = WIDTH;
  return {
    scroller,
    scrollTo(position: number) {
      scroller.scrollLeft = position * WIDTH;
      fireEvent.scroll(scroller);
    },
  };
}

test('a swipe changes the page once it has covered half of the way', () => {
  const { scrollTo } = openApp();
  scrollTo(1.4);
  expect(visited).toEqual(['/']);
  scrollTo(1.6);
  expect(visited).toEqual(['/', '/noten']);
});

test('a scroll to a distant page does not open the pages on the way', () => {
  const { scrollTo } = openApp();
  act(() => goTo('/socials'));
  for (const position of [1.7, 2.5, 3.2, 4]) scrollTo(position);
  expect(visited).toEqual(['/', '/socials']);
});

test.each<[event: string, happen: (scroller: HTMLElement) => void]>([
  ['a touch', (scroller) => fireEvent.touchStart(scroller)],
  ['a wait of 900 ms', () => act(() => vi.advanceTimersByTime(900))],
])('while the app scrolls, %s lets the pupil change the page again', (_event, happen) => {
  const { scroller, scrollTo } = openApp();
  act(() => goTo('/socials'));
  scrollTo(2.1);
  happen(scroller);
  scrollTo(2);
  expect(visited).toEqual(['/', '/socials', '/noten']);
});

test('a scroll by the app still ends on its target page if it takes too long', () => {
  const { scroller, scrollTo } = openApp();
  act(() => goTo('/socials'));
  scrollTo(2.1);
  scroller.scrollTo = (({ left }: { left: number }) => scrollTo(left / WIDTH)) as never;
  act(() => vi.advanceTimersByTime(900));
  fireEvent.scroll(scroller);
  expect(visited).toEqual(['/', '/socials']);
  expect(scroller.scrollLeft).toBe(4 * WIDTH);
});

test('a swipe that ends after a dialog has opened returns to the page of the dialog', () => {
  const { scroller, scrollTo } = openApp();
  scroller.scrollTo = (({ left }: { left: number }) => scrollTo(left / WIDTH)) as never;
  scrollTo(1.4);
  const close = markDialogOpen();
  scrollTo(2);
  close();
  act(() => vi.advanceTimersByTime(900));
  expect(visited).toEqual(['/']);
  expect(scroller.scrollLeft).toBe(WIDTH);
});

test('the effects of a hidden page do not run', () => {
  const { scrollTo } = openApp();
  expect(awake).toEqual(['/']);
  scrollTo(1.1);
  expect(awake).toEqual(['/', '/noten']);
  scrollTo(2);
  expect(awake).toEqual(['/noten']);
});

test('only the active page accepts taps and focus, even while its neighbour is visible', () => {
  const { scroller, scrollTo } = openApp();
  scrollTo(1.1);
  const isOpen = [...scroller.children].map((page) => !page.hasAttribute('inert'));
  expect(isOpen).toEqual([false, true, false, false, false]);
});

test('a page gets only the query of its own address', () => {
  const { scrollTo } = openApp('/?open=1');
  scrollTo(1.1);
  expect(addressSeenBy).toMatchObject({ '/': '/?open=1', '/noten': '/noten' });
  scrollTo(1.9);
  act(() => goTo('/noten?view=overview'));
  expect(addressSeenBy).toMatchObject({ '/': '/', '/noten': '/noten?view=overview' });
});

test('an arrow key does not turn the page, and still moves the caret', () => {
  const { scroller } = openApp();
  const press = (target: Element) => fireEvent.keyDown(target, { key: 'ArrowRight' });
  // False means prevented: otherwise the browser would scroll.
  expect(press(document.body)).toBe(false);
  expect(press(scroller.children[1])).toBe(false);
  expect(press(scroller.querySelector('input') as Element)).toBe(true);
});
