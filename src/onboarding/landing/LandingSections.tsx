import { startTransition, useEffect, useState } from 'react';
import { nextPaint } from '#/data/base/nextPaint.ts';
import { DownloadSection } from './download/DownloadSection.tsx';
import { FaqSection } from './faq/FaqSection.tsx';
import { AbiturEngineSection } from './features/AbiturEngineSection.tsx';
import { CaptureToolsSection } from './features/CaptureToolsSection.tsx';
import { FeatureGrid } from './features/FeatureGrid.tsx';
import { ThemeGallery } from './themes/ThemeGallery.tsx';

/** Created once, so that React does not render the earlier sections again when one is added. */
const SECTIONS = [
  <AbiturEngineSection key="abitur" />,
  <CaptureToolsSection key="capture" />,
  <ThemeGallery key="themes" />,
  <FeatureGrid key="features" />,
  <DownloadSection key="download" />,
  <FaqSection key="faq" />,
];

/** Adds one section after each paint: rendering all at once would block a slow phone too long. */
export function LandingSections({ onWhole }: { onWhole: (isWhole: boolean) => void }) {
  const [count, setCount] = useState(1);
  useEffect(() => {
    const next = () => (count < SECTIONS.length ? setCount(count + 1) : onWhole(true));
    void nextPaint().then(() => startTransition(next));
  }, [count, onWhole]);
  return SECTIONS.slice(0, count);
}
