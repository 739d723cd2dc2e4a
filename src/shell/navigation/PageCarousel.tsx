import {
  type ReactElement,
  type ReactNode,
  type RefObject,
  Suspense,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { isMotionReduced } from '../hooks/reducedMotion.ts';
import { isDialogOpen } from '../layers/openDialogs.ts';
import { AtRest } from './AtRest.tsx';
import { MAIN_TAB_PATHS } from './mainTabs.ts';
import { PageAddress } from './PageAddress.tsx';
import { listenForScrollToTop } from './scrollToTop.ts';
import { useCarouselScroll } from './useCarouselScroll.ts';

interface PageCarouselProps {
  activeIndex: number;
  /** A swipe has reached the page of this path. */
  onNavigate: (path: string) => void;
  pageOrder?: readonly string[];
  /** One element for each path. They must be stable: a new element renders its page again. */
  pages: readonly ReactElement[];
  /** A layer over the pages that scrolls with them and is always active. */
  children?: ReactNode;
}

/** The main pages side by side. A hidden page has no running effects, timers or subscriptions. */
export function PageCarousel(props: PageCarouselProps) {
  const { activeIndex, pageOrder = MAIN_TAB_PATHS, pages } = props;
  const { scroller, inSight, onScroll, onTouchStart } = useCarouselScroll({
    activeIndex,
    pageCount: Math.min(pages.length, pageOrder.length),
    onReach: (index) => props.onNavigate(pageOrder[index]),
  });
  useScrollToTop(scroller, activeIndex, pageOrder[activeIndex]);

  return (
    <div ref={scroller} className="page-carousel" onScroll={onScroll} onTouchStart={onTouchStart}>
      {pages.map((page, index) => {
        const isActive = index === activeIndex;
        const isInSight = inSight.first <= index && index <= inSight.last;
        return (
          <section key={pageOrder[index]} inert={!isActive} aria-hidden={!isActive || undefined}>
            <PageAddress path={pageOrder[index]}>
              <AtRest isResting={!isActive && !isInSight}>
                <TabPage>{page}</TabPage>
              </AtRest>
            </PageAddress>
          </section>
        );
      })}
      {props.children}
    </div>
  );
}

/** Scrolls independently. Its scroll position and focus return when it is shown again. */
function TabPage({ children }: { children: ReactElement }) {
  const page = useRef<HTMLDivElement>(null);
  const scrolledTo = useRef(0);
  const focused = useRef<HTMLElement>(null);

  useLayoutEffect(() => {
    const box = page.current;
    if (!box) return;
    // Even setting 0 would make the browser lay out the new page at once, and again to paint it.
    if (scrolledTo.current > 0) box.scrollTop = scrolledTo.current;
    if (document.activeElement === document.body) focused.current?.focus({ preventScroll: true });
    return () => {
      scrolledTo.current = box.scrollTop;
      focused.current = box.querySelector(':focus');
    };
  }, []);

  return (
    <div ref={page} className="tab-page">
      <Suspense fallback={null}>{children}</Suspense>
    </div>
  );
}

function useScrollToTop(
  scroller: RefObject<HTMLElement | null>,
  activeIndex: number,
  activePath: string,
): void {
  const scrollToTop = useEffectEvent((to: string) => {
    if (to !== activePath || isDialogOpen()) return;
    const page = scroller.current?.children[activeIndex].firstElementChild;
    page?.scrollTo({ top: 0, behavior: isMotionReduced() ? 'instant' : 'smooth' });
  });
  useEffect(() => listenForScrollToTop(scrollToTop), []);
}
