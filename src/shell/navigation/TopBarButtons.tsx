import { Search, Settings } from 'lucide-react';
import { NavLink } from 'react-router';

export function TopBarButtons({ onSearch }: { onSearch: () => void }) {
  return (
    <div className="pair">
      <button
        type="button"
        className="round glassbar"
        aria-label="Suchen"
        title="Suchen (⌘K)"
        onClick={onSearch}
      >
        <Search aria-hidden="true" />
      </button>
      <NavLink className="round glassbar" aria-label="Einstellungen" to="/einstellungen">
        <Settings aria-hidden="true" />
      </NavLink>
    </div>
  );
}
