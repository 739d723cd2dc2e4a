import { Button } from '#/shell/kit/Button.tsx';
import { Wordmark } from './blocks.tsx';
import type { WaysIn } from './waysIn.ts';

const SECTIONS = [
  { id: 'showcase-scroll-container', label: 'Features' },
  { id: 'abitur', label: 'Abi-Engine' },
  { id: 'themes-showcase', label: 'Themes' },
  { id: 'download', label: 'App laden' },
  { id: 'faq', label: 'FAQ' },
];

interface LandingHeaderProps extends WaysIn {
  onSection: (id: string) => void;
}

export function LandingHeader(props: LandingHeaderProps) {
  const { isLoggedIn, userName, onStart, onLogin, onGoApp, onSection } = props;
  return (
    <header className="landing-header">
      <div className="landing-wrap">
        <Wordmark />
        <nav aria-label="Abschnitte">
          {SECTIONS.map(({ id, label }) => (
            <button key={id} type="button" onClick={() => onSection(id)}>
              {label}
            </button>
          ))}
        </nav>
        {isLoggedIn ? (
          <div className="landing-header-end">
            {userName && <span className="cut max-w-56">Hallo, {userName}</span>}
            <Button size="sm" variant="primary" className="landing-header-button" onClick={onGoApp}>
              App öffnen
            </Button>
          </div>
        ) : (
          <div className="landing-header-end">
            <Button
              size="sm"
              variant="text"
              className="landing-header-button px-[9px] text-body"
              onClick={onLogin}
            >
              Anmelden
            </Button>
            <Button size="sm" variant="primary" className="landing-header-button" onClick={onStart}>
              Kostenlos starten
            </Button>
          </div>
        )}
      </div>
    </header>
  );
}
