import { startTransition, useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { nextPaint } from '#/data/base/nextPaint.ts';
import { APP_STORE_PAGE, HAS_ANDROID_DOWNLOAD } from '#/data/device/hosts.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { readPendingInvite } from '#/shell/links/invites.ts';
import { LandingBackdrop } from './frame/LandingBackdrop.tsx';
import { LandingFinalCall, LandingFooter } from './frame/LandingClosing.tsx';
import { LandingHeader } from './frame/LandingHeader.tsx';
import { LandingHero } from './frame/LandingHero.tsx';
import type { WaysIn } from './frame/waysIn.ts';
import { scrollToSection, startSmoothScroller } from './scrolling/smoothScroller.ts';
import { ScrollShowcase } from './showcase/ScrollShowcase.tsx';

const REST_DELAY_MS = 4000;

const LandingSections = lazyPart(
  async () => (await import('./LandingSections.tsx')).LandingSections,
);

/** Hydrated for new visitors: the first render must match `firstScreen/renderFirstScreen.tsx`. */
export function LandingPage(ways: WaysIn) {
  const demo = useAction(ways.onDemo);
  const isDrawn = useIsDrawn();
  const [backdropStep, setBackdropStep] = useState<number | null>(null);
  const [isRestWanted, wantRest] = useIsRestWanted();
  const [isWhole, setIsWhole] = useState(false);
  const isReturning = useReturnToPlace(isWhole, wantRest);
  const jumpTo = useSectionJump(isWhole, wantRest, isReturning);
  useEffect(startSmoothScroller, []);

  return (
    <div className="landing-page">
      <LandingBackdrop step={backdropStep} />
      <LandingHeader {...ways} onSection={jumpTo} />
      <main>
        <LandingHero
          {...ways}
          invite={readPendingInvite()}
          storeUrl={APP_STORE_PAGE}
          hasAndroidDownload={HAS_ANDROID_DOWNLOAD}
          demo={demo}
          onSection={jumpTo}
        />
        {isDrawn && <ScrollShowcase onStepChange={setBackdropStep} />}
        {isRestWanted && <LandingSections onWhole={setIsWhole} />}
        {isWhole && <LandingFinalCall {...ways} />}
      </main>
      {isWhole && <LandingFooter />}
    </div>
  );
}

/** False until the first paint, which rendering the showcase would delay. */
function useIsDrawn(): boolean {
  const [isDrawn, setIsDrawn] = useState(false);
  useEffect(() => {
    void nextPaint().then(() => startTransition(() => setIsDrawn(true)));
  }, []);
  return isDrawn;
}

/**
 * Whether to show the lower sections, and a function that requests them. They are five screens
 * down, so they load on the first scroll or after some seconds, unless requested earlier.
 */
function useIsRestWanted(): [boolean, () => void] {
  const [isWanted, setIsWanted] = useState(false);
  const want = useCallback(() => {
    void LandingSections.preload().then(() => setIsWanted(true));
  }, []);

  useDelay(!isWanted, REST_DELAY_MS, want);
  useEffect(() => {
    addEventListener('scroll', want, { once: true, passive: true });
    return () => removeEventListener('scroll', want);
  }, [want]);
  return [isWanted, want];
}

/** The scroll position at which the visitor left the page, and the key of the history entry. */
let leftAt = { key: '', top: 0 };

/**
 * Restores the scroll position when the visitor comes back, such as from the imprint. The browser
 * cannot do that, because the page is too short until all sections are shown.
 */
function useReturnToPlace(isWhole: boolean, wantRest: () => void): boolean {
  // Read once, because the address changes before the page is unmounted.
  const [key] = useState(useLocation().key);
  const [top] = useState(() => (leftAt.key === key ? leftAt.top : 0));

  useLayoutEffect(
    () => () => {
      leftAt = { key, top: scrollY };
    },
    [key],
  );
  useDelay(top > 0, 0, wantRest);
  useDelay(isWhole && top > 0, 0, () => scrollTo({ top, behavior: 'instant' }));
  return top > 0;
}

/** Scrolls to a section once all sections are shown. The address can request "download". */
function useSectionJump(
  isWhole: boolean,
  wantRest: () => void,
  isReturning: boolean,
): (id: string) => void {
  const { pathname, hash } = useLocation();
  const isAskedFor = hash === '#download' || pathname.toLowerCase() === '/download';
  const [waitingId, setWaitingId] = useState(isAskedFor && !isReturning ? 'download' : null);
  useDelay(waitingId !== null, 0, wantRest);
  useDelay(isWhole, 250, () => waitingId && scrollToSection(waitingId));
  return isWhole ? scrollToSection : setWaitingId;
}
