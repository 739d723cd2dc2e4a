import { Camera, ClipboardCheck, Layers, ScanLine, Sparkles } from 'lucide-react';
import { classNames } from '#/shell/kit/classNames.ts';
import { Tile } from '#/shell/kit/Tile.tsx';
import { SectionIntro, Tick } from '../frame/blocks.tsx';
import './captureTools.css';

const TOOLS = [
  {
    icon: <Camera />,
    color: '#059669',
    title: 'Tafel-Scan & Kritzeln',
    text: 'Tafel fotografieren oder aufs digitale Blatt kritzeln: pultino liest Fach, Aufgabe und Datum heraus.',
    paper: 'landing-sample-board',
    heading: 'Beispiel-Erkennung',
    example: 'Tafel: „Mathe Buch S. 27/9 bis Mo“',
    result: 'Aufgabe in Mathe angelegt',
  },
  {
    icon: <Layers />,
    color: '#8b5cf6',
    title: 'KI-Karteikarten',
    text: 'Aus einer Heftseite oder einem PDF werden Karten mit Frage und Antwort oder Vokabelpaare.',
    paper: 'landing-sample-index',
    heading: 'Text-Erkennung',
    example: 'PDF/Foto -> 24 fertige Vokabelkarten',
    result: 'Wort für Wort exakt',
  },
  {
    icon: <ClipboardCheck />,
    color: '#f97316',
    title: 'Prüfung aus Karten',
    text: 'Die KI baut aus deinen eigenen Karten Multiple-Choice- und Freitextfragen.',
    paper: 'landing-sample-exam',
    heading: 'Prüfungs-Modus',
    example: 'Multiple-Choice & Begründungsfragen',
    result: 'Echtes Klausur-Feeling',
  },
  {
    icon: <ScanLine />,
    color: '#0284c7',
    title: 'Stundenplan-Scan',
    text: 'Ein Foto oder PDF deines Plans genügt. Fachkürzel, Räume und Doppelstunden werden erkannt.',
    paper: 'landing-sample-squared',
    heading: 'Automatischer Import',
    example: 'Tabelle fotografiert -> Stundenplan fertig',
    result: 'In 30 Sekunden startklar',
  },
];

export function CaptureToolsSection() {
  return (
    <section className="landing-section landing-wrap" id="ai-features">
      <SectionIntro
        pill={{ icon: <Sparkles />, text: 'Intelligente Erfassungswerkzeuge' }}
        title={
          <>
            Erfassen statt tippen&nbsp;– <em className="marker landing-marker">in Sekunden</em>.
          </>
        }
      >
        Die Werkzeuge lesen die Tafel, erkennen deine Handschrift auf dem digitalen Blatt und machen
        aus Heftseiten Karteikarten.
      </SectionIntro>
      <ul className="landing-tools">
        {TOOLS.map((tool) => (
          <li key={tool.title} className="tone" style={{ '--tone': tool.color }}>
            <Tile size="lg" tone={tool.color}>
              {tool.icon}
            </Tile>
            <h3>{tool.title}</h3>
            <p>{tool.text}</p>
            <div className={classNames('landing-sample', tool.paper)}>
              <span className="caps px-[6px] text-tone-text">{tool.heading}</span>
              <p>{unbrokenArrow(tool.example)}</p>
              <Tick>{tool.result}</Tick>
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}

/** Keeps the two characters of an arrow on one line. */
function unbrokenArrow(text: string): string {
  return text.replace('->', '-\u2060>');
}
