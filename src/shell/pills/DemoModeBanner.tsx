import { FlaskConical } from 'lucide-react';
import { useState } from 'react';
import { DemoExitDialog } from './DemoExitDialog.tsx';

/** Stands in for the demo pill where the top bar has no room for it. */
export function DemoModeBanner() {
  const [isExitOpen, setIsExitOpen] = useState(false);
  return (
    <div className="demo-banner">
      <div className="glassbar tone" role="status">
        <FlaskConical aria-hidden="true" />
        <span className="cut">Demo-Modus · Beispieldaten</span>
        <button type="button" onClick={() => setIsExitOpen(true)}>
          Beenden
        </button>
      </div>
      <DemoExitDialog open={isExitOpen} onClose={() => setIsExitOpen(false)} />
    </div>
  );
}
