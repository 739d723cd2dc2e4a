import { ArrowRight } from 'lucide-react';
import { Link } from 'react-router';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { DemoButton, Wordmark } from './blocks.tsx';
import type { WaysIn } from './waysIn.ts';
import './closing.css';

export function LandingFinalCall(props: WaysIn) {
  return (
    <section className="landing-call">
      {props.isLoggedIn ? <PupilCall {...props} /> : <VisitorCall {...props} />}
      <span className="ruler landing-edge" aria-hidden="true" />
    </section>
  );
}

export function LandingFooter() {
  return (
    <footer className="landing-footer landing-wrap">
      <p>
        <Wordmark />
        Dein digitaler Schulplaner
      </p>
      <nav aria-label="Hilfe und Rechtliches">
        <a href="#faq">FAQ & Support</a>
        <Link to="/impressum">Impressum</Link>
        <Link to="/datenschutz">Datenschutz</Link>
        <a href="#hero">Nach oben</a>
      </nav>
    </footer>
  );
}

function PupilCall({ onGoApp }: WaysIn) {
  return (
    <>
      <h2>Bereit für deine nächste Note?</h2>
      <p>Deine Fächer, Noten und Aufgaben warten auf dich in der App.</p>
      <div className="landing-buttons">
        <Button className="landing-button landing-paper" onClick={onGoApp}>
          App öffnen
          <ArrowRight />
        </Button>
      </div>
    </>
  );
}

function VisitorCall({ onStart, onLogin, onDemo }: WaysIn) {
  const demo = useAction(onDemo);
  return (
    <>
      <h2>Bereit für ein entspannteres Schuljahr?</h2>
      <p>
        In zwei Minuten eingerichtet – oder erst mal unverbindlich in der Web-Demo ausprobieren.
      </p>
      <div className="landing-buttons">
        <Button className="landing-button landing-paper" onClick={onStart}>
          Jetzt kostenlos starten
          <ArrowRight />
        </Button>
        <DemoButton demo={demo} className="landing-button landing-ghost" />
      </div>
      {demo.error && (
        <div className="max-w-lg rounded-control bg-white text-left">
          <Notice>{demo.error}</Notice>
        </div>
      )}
      <Button variant="text" className="-mt-[6px] font-[550] text-white" onClick={onLogin}>
        <span>
          Schon einen Account? <u>Anmelden</u>
        </span>
      </Button>
    </>
  );
}
