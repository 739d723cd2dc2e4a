import { FlaskConical } from 'lucide-react';
import { useState } from 'react';
import { DemoExitDialog } from './DemoExitDialog.tsx';
import { FrameBanner } from './FrameBanner.tsx';

/** Replaces the demo pill where the top bar has no room for it. */
export function DemoModeBanner() {
  const [isExitOpen, setIsExitOpen] = useState(false);
  return (
    <>
      <FrameBanner
        className="min-[1000px]:hidden"
        icon={<FlaskConical aria-hidden="true" />}
        text="Demo-Modus · Beispieldaten"
        action="Beenden"
        onAction={() => setIsExitOpen(true)}
      />
      <DemoExitDialog open={isExitOpen} onClose={() => setIsExitOpen(false)} />
    </>
  );
}
