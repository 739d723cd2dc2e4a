import { startTransition, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { nextPaint } from '#/data/base/nextPaint.ts';
import { APP_STORE_PAGE, HAS_ANDROID_DOWNLOAD } from '#/data/device/hosts.ts';
import { useLandingLook } from '#/shell/appearance/useLandingLook.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { readPendingInvite } from '#/shell/links/invites.ts';
import { useStartDemo } from '../welcome/useStartDemo.ts';
import { DownloadSection } from './download/DownloadSection.tsx';
import { FaqSection } from './faq/FaqSection.tsx';
import { AbiturEngineSection } from './features/AbiturEngineSection.tsx';
import { CaptureToolsSection } from './features/CaptureToolsSection.tsx';
import { FeatureGrid } from './features/FeatureGrid.tsx';
import { LandingBackdrop } from './frame/LandingBackdrop.tsx';
import { LandingFinalCall, LandingFooter } from './frame/LandingClosing.tsx';
import { LandingHeader } from './frame/LandingHeader.tsx';
import { LandingHero } from './frame/LandingHero.tsx';
import type { WaysIn } from './frame/waysIn.ts';
import { scrollToSection, startSmoothScroller } from './scrolling/smoothScroller.ts';
import { ScrollShowcase } from './showcase/ScrollShowcase.tsx';
import { ThemeGallery } from './themes/ThemeGallery.tsx';

const REST_DELAY_MS = 4000;

/** The same elements in every render, so that a step of the showcase renders none of them. */
const SECTIONS = [
  <AbiturEngineSection key="abitur" />,
  <CaptureToolsSection key="capture" />,
  <ThemeGallery key="themes" />,
  <FeatureGrid key="features" />,
  <DownloadSection key="download" />,
  <FaqSection key="faq" />,
];

export function LandingPage(ways: WaysIn) {
  const demo = useStartDemo();
  const [backdropStep, setBackdropStep] = useState<number | null>(null);
  const [isRestWanted, wantRest] = useIsRestWanted();
  const shownCount = useCountUpTo(isRestWanted ? SECTIONS.length + 1 : 0);
  const isWhole = shownCount > SECTIONS.length;
  const jumpTo = useSectionJump(isWhole, wantRest);
  useEffect(startSmoothScroller, []);

  return (
    <div className="landing">
      <LandingLook />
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
        <ScrollShowcase onStepChange={setBackdropStep} />
        {SECTIONS.slice(0, shownCount)}
        {isWhole && <LandingFinalCall {...ways} />}
      </main>
      {isWhole && <LandingFooter />}
    </div>
  );
}

/** Stands first: after the showcase has measured itself, it would style the whole page again. */
function LandingLook() {
  useLandingLook();
  return null;
}

/** The sections lie five screens down: they wait for the first scroll, or for a quiet moment. */
function useIsRestWanted(): [boolean, () => void] {
  const [isWanted, setIsWanted] = useState(false);
  useDelay(!isWanted, REST_DELAY_MS, () => setIsWanted(true));
  useEffect(() => {
    const want = () => setIsWanted(true);
    addEventListener('scroll', want, { once: true, passive: true });
    return () => removeEventListener('scroll', want);
  }, []);
  return [isWanted, () => setIsWanted(true)];
}

/** One more after each paint: all sections at once would block a slow phone for too long. */
function useCountUpTo(last: number): number {
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (count < last) void nextPaint().then(() => startTransition(() => setCount(count + 1)));
  }, [count, last]);
  return count;
}

/** A jump waits until the page is whole. The address can ask for the download section. */
function useSectionJump(isWhole: boolean, wantRest: () => void): (id: string) => void {
  const { pathname, hash } = useLocation();
  const [waitingId, setWaitingId] = useState(
    hash === '#download' || pathname.toLowerCase() === '/download' ? 'download' : null,
  );
  useDelay(waitingId !== null, 0, wantRest);
  useDelay(isWhole, 250, () => waitingId && scrollToSection(waitingId));
  return isWhole ? scrollToSection : setWaitingId;
}
