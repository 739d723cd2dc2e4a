import { GraduationCap } from 'lucide-react';
import { useState } from 'react';
import { SectionIntro, Tick } from '../frame/blocks.tsx';
import { ABITUR_CARDS } from './abiturCards.tsx';
import './abitur.css';

const SCOPES = [
  {
    label: 'Alle 16 Bundesländer',
    info: 'Gültig für NRW, Baden-Württemberg, Hessen, Berlin und alle weiteren Bundesländer, jeweils mit den eigenen Regeln.',
  },
  {
    label: 'Bayern (G9)',
    info: 'Exakte Logik für das bayerische 9-jährige Gymnasium (G9) ab 2026: 40 Einbringungskurse, Seminarfach und 5 Abiturprüfungen.',
  },
  {
    label: 'Mittlere Reife & Realschule',
    info: 'Gültig für Bayern, mit den Wahlpflichtfächergruppen I, II, IIIa und IIIb, Jahresfortgangsnoten und Prüfungsfaktoren.',
  },
];

export function AbiturEngineSection() {
  return (
    <section className="landing-abitur" id="abitur">
      <span
        className="ruler landing-edge top-0 bottom-auto -scale-y-100 [--tone-mark:rgb(186_230_253/0.3)]"
        aria-hidden="true"
      />
      <div className="landing-wrap">
        <SectionIntro
          pill={{ icon: <GraduationCap />, text: 'Spezialisiert auf alle 16 Bundesländer' }}
          title={
            <>
              Abitur & Abschluss&nbsp;– <em>auf den Punkt</em> berechnet.
            </>
          }
        >
          Das System mit 0 bis 15 Punkten in der Oberstufe ist kompliziert. pultino rechnet für
          dich, in jedem der 16 Bundesländer: mit den Regeln deines Landes, dem bayerischen G9 (ab
          2026) und der Mittleren Reife in Bayern.
        </SectionIntro>
        <ScopeSwitch />
        <ul className="landing-abitur-cards">
          {ABITUR_CARDS.map(({ icon, color, tag, title, text, figure }) => (
            <li key={tag} className="tone" style={{ '--tone': color }}>
              <header>
                <span className="tile l bg-none bg-(--lit) text-(color:--night)">{icon}</span>
                <span className="landing-figure" aria-hidden="true">
                  {figure}
                </span>
              </header>
              <span className="badge min-h-[24px] self-start bg-(--dim) px-[10px] text-(color:--lit)">
                {tag}
              </span>
              <h3>{title}</h3>
              <p>{text}</p>
              <footer>
                <Tick>Automatisch in pultino integriert</Tick>
              </footer>
            </li>
          ))}
        </ul>
      </div>
    </section>
  );
}

function ScopeSwitch() {
  const [chosen, setChosen] = useState(SCOPES[0]);
  return (
    <>
      <div className="landing-scope">
        {SCOPES.map((scope) => (
          <button
            key={scope.label}
            type="button"
            aria-pressed={scope === chosen}
            onClick={() => setChosen(scope)}
          >
            {scope.label}
          </button>
        ))}
      </div>
      <p aria-live="polite">{chosen.info}</p>
    </>
  );
}
