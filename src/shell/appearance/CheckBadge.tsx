import './tiles.css';
import { Check } from 'lucide-react';

/** Marks the chosen tile, in addition to its ring. */
export function CheckBadge() {
  return (
    <span className="check-badge">
      <Check aria-hidden="true" />
    </span>
  );
}
