import './tiles.css';
import { Check } from 'lucide-react';

/** Marks the tile that is chosen, besides its ring. */
export function CheckBadge() {
  return (
    <span className="check-badge">
      <Check aria-hidden="true" />
    </span>
  );
}
