import './frame.css';
import { Check, CirclePlay } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import type { DemoAction } from './waysIn.ts';

interface SectionIntroProps {
  pill?: { icon: ReactNode; text: string };
  title: ReactNode;
  children?: ReactNode;
}

export function SectionIntro({ pill, title, children }: SectionIntroProps) {
  return (
    <header className="landing-intro">
      {pill && (
        <span className="landing-pill">
          {pill.icon}
          {pill.text}
        </span>
      )}
      <h2>{title}</h2>
      {children && <p>{children}</p>}
    </header>
  );
}

export function Tick({ children }: { children: ReactNode }) {
  return (
    <span className="landing-tick">
      <Check />
      {children}
    </span>
  );
}

export function Wordmark() {
  return (
    <span className="landing-wordmark">
      <img src="/icon-small.webp" width={32} height={32} alt="" />
      pultino
    </span>
  );
}

export function DemoButton({ demo, className }: { demo: DemoAction; className: string }) {
  return (
    <Button className={className} icon={<CirclePlay />} busy={demo.busy} onClick={demo.run}>
      Demo ausprobieren
    </Button>
  );
}
