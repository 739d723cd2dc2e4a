import { memo, useDeferredValue, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { APP_STORE_PAGE } from '#/data/device/hosts.ts';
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

/** Memoised, so that a step of the showcase renders none of them. */
const Sections = memo(function Sections() {
  useJumpToDownload();
  return (
    <>
      <AbiturEngineSection />
      <CaptureToolsSection />
      <ThemeGallery />
      <FeatureGrid />
      <DownloadSection />
      <FaqSection />
    </>
  );
});

export function LandingPage(ways: WaysIn) {
  const demo = useStartDemo();
  const [backdropStep, setBackdropStep] = useState<number | null>(null);
  // The first screen answers taps before the long rest is rendered.
  const isWhole = useDeferredValue(true, false);
  useLandingLook();
  useEffect(startSmoothScroller, []);

  return (
    <div className="landing">
      <LandingBackdrop step={backdropStep} />
      <LandingHeader {...ways} onSection={scrollToSection} />
      <main>
        <LandingHero
          {...ways}
          invite={readPendingInvite()}
          storeUrl={APP_STORE_PAGE}
          demo={demo}
          onSection={scrollToSection}
        />
        <ScrollShowcase onStepChange={setBackdropStep} />
        {isWhole && <Sections />}
        {isWhole && <LandingFinalCall {...ways} />}
      </main>
      {isWhole && <LandingFooter />}
    </div>
  );
}

function useJumpToDownload(): void {
  const { pathname, hash } = useLocation();
  const isWanted = hash === '#download' || pathname.toLowerCase() === '/download';
  useDelay(isWanted, 250, () => scrollToSection('download'));
}
