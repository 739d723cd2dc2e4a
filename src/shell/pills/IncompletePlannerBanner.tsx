import { CloudDownload } from 'lucide-react';
import { useState } from 'react';
import { useDelay } from '../hooks/useDelay.ts';
import { FrameBanner } from './FrameBanner.tsx';

const USUAL_WAIT_MS = 1000;

/** Says that empty lists mean nothing yet, because the account's records are still arriving. */
export function IncompletePlannerBanner() {
  const [isSlow, setIsSlow] = useState(false);
  useDelay(true, USUAL_WAIT_MS, () => setIsSlow(true));
  if (!isSlow) return null;
  return (
    <FrameBanner icon={<CloudDownload aria-hidden="true" />} text="Dein Planer wird noch geladen" />
  );
}
