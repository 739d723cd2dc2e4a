import { ClipboardPen, Layers } from 'lucide-react';
import type { ReactNode } from 'react';
import type { AbiturView } from '../choices/abiturView.ts';
import { MAX_BLOCK_I, MAX_BLOCK_II, MIN_BLOCK_I, MIN_BLOCK_II } from '../engine/ruleSets.ts';
import {
  BLOCK_I_TONE,
  BLOCK_II_TONE,
  formatTenth,
  isWithoutGrade,
  percentOf,
} from '../parts/display.ts';
import { PointsBar } from '../parts/PointsBar.tsx';

interface PrognosisProps {
  view: AbiturView;
  onOpenCockpit: () => void;
}

/** The expected grade, its two blocks, and what it is based on. */
export function Prognosis({ view, onOpenCockpit }: PrognosisProps) {
  const { result } = view;
  return (
    <>
      <div className="abitur-prognosis">
        <button
          type="button"
          className="abitur-tile"
          title="Tippen für Wunschschnitt-Cockpit"
          onClick={onOpenCockpit}
        >
          <span className="caps basis-full text-inherit">
            {result.isFinal ? 'Abitur-Ergebnis' : 'Abitur-Prognose'}
          </span>
          {isWithoutGrade(view) ? (
            <b className="is-text">{result.isFinal ? 'Nicht bestanden' : 'Gefährdet'}</b>
          ) : (
            <b className="num">{formatTenth(result.prognoseNote)}</b>
          )}
          <span className="md:hidden">
            <strong className="num">{result.prognoseTotal} / 900 Gesamtpunkte</strong>
            Wunschziel anpassen →
          </span>
          <span className="max-md:hidden">
            <strong className="num">{result.prognoseTotal} / 900 P</strong>
            Cockpit öffnen
          </span>
        </button>
        <div className="grid content-center gap-4.5">
          <AbiturBlockBar
            icon={<Layers />}
            label="Block I · Halbjahresleistungen"
            earned={result.blockI}
            prognose={result.prognoseBlockI}
            max={MAX_BLOCK_I}
            hurdle={MIN_BLOCK_I}
            color={BLOCK_I_TONE}
          />
          <AbiturBlockBar
            icon={<ClipboardPen />}
            label={`Block II · Abiturprüfungen ${result.bllEnabled ? '(inkl. BLL)' : ''}`}
            earned={result.blockII}
            prognose={result.prognoseBlockII}
            max={MAX_BLOCK_II}
            hurdle={MIN_BLOCK_II}
            color={BLOCK_II_TONE}
          />
        </div>
      </div>
      <Facts view={view} />
    </>
  );
}

interface TooEarlyProps extends PrognosisProps {
  reason: 'before Christmas' | 'few results';
}

export function TooEarly({ view, reason, onOpenCockpit }: TooEarlyProps) {
  return (
    <div className="abitur-early">
      <button
        type="button"
        className="abitur-tile"
        title="Tippen für Wunschschnitt-Rechner"
        onClick={onOpenCockpit}
      >
        <b className="num">{formatTenth(view.result.hjlSchnitt)}</b>
        <strong>Ø Punkte</strong>
      </button>
      <p className="text-pretty text-second">
        Zu früh für eine verlässliche Hochrechnung –{' '}
        {reason === 'before Christmas'
          ? 'schau nach den Weihnachtsferien noch einmal vorbei.'
          : 'trag erst in mindestens der Hälfte deiner Fächer Noten ein.'}
      </p>
    </div>
  );
}

interface AbiturBlockBarProps {
  icon: ReactNode;
  label: string;
  earned: number;
  prognose: number;
  max: number;
  hurdle: number;
  color: string;
}

function AbiturBlockBar({
  icon,
  label,
  earned,
  prognose,
  max,
  hurdle,
  color,
}: AbiturBlockBarProps) {
  return (
    <div className="tone" style={{ '--tone': color }}>
      <p className="points-bar-head">
        <b>
          {icon}
          {label}
        </b>
        <span className="small num">
          {earned} P erreicht · Prognose:{' '}
          <b>
            {prognose} / {max} P
          </b>
        </span>
      </p>
      <PointsBar earned={earned} expected={prognose} max={max} hurdle={hurdle} />
      <p className="points-bar-scale @container">
        {/* With large text, the hurdle would cover it. */}
        <span className="@max-[12rem]:invisible">0 P</span>
        <span className="absolute -translate-x-1/2" style={{ left: `${percentOf(hurdle, max)}%` }}>
          ▲ {hurdle} P Hürde
        </span>
        <span>{max} P</span>
      </p>
    </div>
  );
}

function Facts({ view: { result, examCount } }: { view: AbiturView }) {
  return (
    <ul className="flex flex-wrap gap-1.5">
      <li className="abitur-fact">
        <b>{result.hjlVorhanden}</b> von {result.bestK} HJL gewertet
      </li>
      {result.hjlSchnitt !== null && (
        <li className="abitur-fact">
          Ø <b>{formatTenth(result.hjlSchnitt)}</b> Punkte in Kursen
        </li>
      )}
      <li className="abitur-fact">
        <b>{result.pruefungenVorhanden}</b> von {examCount} Prüfungen erfasst
      </li>
      {result.bllEnabled && <li className="abitur-fact">BLL aktiv (4×)</li>}
    </ul>
  );
}
