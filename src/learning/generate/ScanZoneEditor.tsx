/*
 * Opens a full dialog over a photo in which the user draws outlines around areas to keep or to
 * drop. The surface turns pointer positions into fractions of the photo, collects them as a stroke
 * and passes a finished one up, where it becomes a zone of the current mode. Zones stay a draft in
 * the editor until onApply hands over the whole list; cancelling discards them. As points are
 * relative, they do not depend on the size at which the photo is shown.
 */
import './generate.css';
import { Check, Undo2, X } from 'lucide-react';
import { type PointerEvent, useId, useState } from 'react';
import { createPortal } from 'react-dom';
import { clamp } from '#/data/base/clamp.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';
import {
  extendStroke,
  isZoneStroke,
  SCAN_DROP_COLOR,
  SCAN_KEEP_COLOR,
  type ScanZone,
  type ZonePoint,
} from './scanZones.ts';

type ZoneKind = ScanZone['kind'];

/** The back button closes this editor before the wizard's dialog below it. */
const BACK_PRIORITY = 30;
const COLORS: Record<ZoneKind, string> = { keep: SCAN_KEEP_COLOR, drop: SCAN_DROP_COLOR };
const MODES: SegmentOption<ZoneKind>[] = [
  { value: 'keep', label: 'Scannen' },
  { value: 'drop', label: 'Weglassen' },
];

const isKeep = (zone: ScanZone) => zone.kind === 'keep';

interface ScanZoneEditorProps {
  /** The original photo, not an earlier crop. */
  src?: string;
  /**
   * Read on the first render alone, as the start value of the draft; a later change of this prop
   * has no effect on an open editor.
   */
  initial: ScanZone[];
  onCancel: () => void;
  onApply: (zones: ScanZone[]) => void;
}

/** Lets the pupil circle the parts of a photo that the AI reads, or that it must not see. */
export function ScanZoneEditor({ src, initial, onCancel, onApply }: ScanZoneEditorProps) {
  const [zones, setZones] = useState(initial);
  // Starts in the mode that fits the existing zones: 'drop' if there are zones and all of them are
  // drops, otherwise 'keep'.
  const [mode, setMode] = useState<ZoneKind>(
    initial.length === 0 || initial.some(isKeep) ? 'keep' : 'drop',
  );
  /** The photo's width divided by its height, once it has loaded. */
  const [ratio, setRatio] = useState<number>();
  const panel = useFocusTrap<HTMLElement>(true);
  useLayer(true, onCancel, BACK_PRIORITY);

  // The portal puts the dialog directly under body, outside the DOM of the wizard. A photo of 4000
  // by 3000 pixels sets ratio to about 1.33, and data-ready appears only once that value is known.
  // Undo removes the last zone of either kind, including zones that came in through initial.
  // "Fertig" also works with an empty list, which is how earlier zones are taken away.
  return createPortal(
    <section
      ref={panel}
      className="zone-editor"
      role="dialog"
      aria-modal="true"
      aria-label="Bereich wählen"
      tabIndex={-1}
      data-no-swipe=""
    >
      <div className="flex items-start gap-3">
        <div className="grow">
          <h2>Bereich wählen</h2>
          <p className="small min-h-[2lh] sm:min-h-0" aria-live="polite">
            {hintText(zones, mode)}
          </p>
        </div>
        <Button className="rounded-full" icon={<X />} aria-label="Abbrechen" onClick={onCancel} />
      </div>
      <div className="zone-area">
        <div className="zone-photo" style={{ '--ratio': ratio }} data-ready={ratio && ''}>
          <img
            src={src}
            alt=""
            onLoad={({ currentTarget: photo }) =>
              setRatio(photo.naturalWidth / photo.naturalHeight)
            }
          />
          <ZoneSurface
            zones={zones}
            color={COLORS[mode]}
            onDraw={(points) => setZones([...zones, { kind: mode, points }])}
          />
        </div>
      </div>
      <footer className="mx-auto grid w-full max-w-md gap-3">
        <SegmentedControl
          options={MODES}
          value={mode}
          onChange={setMode}
          thumbColor={COLORS[mode]}
        />
        <div className="grid grid-cols-(--two-columns) gap-2">
          <Button
            icon={<Undo2 />}
            disabled={zones.length === 0}
            onClick={() => setZones(zones.slice(0, -1))}
          >
            Rückgängig
          </Button>
          <Button variant="primary" icon={<Check />} onClick={() => onApply(zones)}>
            Fertig
          </Button>
        </div>
      </footer>
    </section>,
    document.body,
  );
}

interface ZoneSurfaceProps {
  zones: ScanZone[];
  /** The colour of the stroke that is being drawn. */
  color: string;
  /**
   * Called once for a finished stroke that passes isZoneStroke; shorter attempts are not reported.
   */
  onDraw: (points: ZonePoint[]) => void;
}

function ZoneSurface({ zones, color, onDraw }: ZoneSurfaceProps) {
  // Null while nothing is being drawn, which also makes move ignore a mouse that just passes over.
  const [stroke, setStroke] = useState<ZonePoint[] | null>(null);
  // The veil refers to its mask by id, so the id must be unique in the page.
  const maskId = useId();

  // A second finger or the palm must not add points to the stroke.
  function start(event: PointerEvent<SVGSVGElement>) {
    if (!event.isPrimary || event.button !== 0) return;
    // With the pointer captured, moves still arrive here after the finger leaves the photo;
    // pointOf then holds the points at the edge.
    event.currentTarget.setPointerCapture(event.pointerId);
    setStroke([pointOf(event)]);
  }

  function move(event: PointerEvent<SVGSVGElement>) {
    if (!stroke || !event.isPrimary) return;
    const point = pointOf(event);
    // Works on the latest stroke, since several moves can arrive before the next render. If the
    // stroke has ended meanwhile, null stays null.
    setStroke((last) => last && extendStroke(last, point));
  }

  // Also handles a cancelled pointer, so a stroke the system interrupts is kept if it already
  // counts as a zone.
  function end(event: PointerEvent) {
    if (!event.isPrimary) return;
    if (stroke && isZoneStroke(stroke)) onDraw(stroke);
    setStroke(null);
  }

  // The viewBox from 0 to 1, stretched without keeping its aspect ratio, lets the fractions serve
  // as coordinates. Joining [[0.1, 0.2], [0.3, 0.4]] with a blank gives "0.1,0.2 0.3,0.4", the
  // format SVG expects. In the mask, white shows the veil and black cuts it out, so with a keep
  // zone all the rest is veiled. A polygon closes itself, while the running stroke stays an open
  // line.
  return (
    <svg
      viewBox="0 0 1 1"
      preserveAspectRatio="none"
      role="img"
      aria-label="Zeichenfläche"
      onPointerDown={start}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
    >
      {/* One polygon per zone: in a common path, overlapping zones could cancel each other. */}
      <mask id={maskId}>
        <rect width="1" height="1" fill="white" />
        {zones.filter(isKeep).map(({ points }) => (
          <polygon key={points.join()} points={points.join(' ')} fill="black" />
        ))}
      </mask>
      {zones.some(isKeep) && (
        <rect className="zone-veil" width="1" height="1" mask={`url(#${maskId})`} />
      )}
      {zones.map(({ kind, points }) => (
        <polygon
          key={kind + points.join()}
          points={points.join(' ')}
          stroke={COLORS[kind]}
          fill={kind === 'drop' ? COLORS.drop : 'none'}
          fillOpacity={0.35}
        />
      ))}
      {stroke && (
        <polyline points={stroke.join(' ')} stroke={color} strokeDasharray="6 5" fill="none" />
      )}
    </svg>
  );
}

/**
 * For a surface that starts at 100 and is 400 wide, clientX 300 gives 0.5, while 50 gives -0.125
 * and is raised to 0.
 */
function pointOf({ currentTarget, clientX, clientY }: PointerEvent<SVGSVGElement>): ZonePoint {
  const { left, top, width, height } = currentTarget.getBoundingClientRect();
  return [clamp((clientX - left) / width, 0, 1), clamp((clientY - top) / height, 0, 1)];
}

/**
 * The order matters: one keep zone is enough for the first text, even if drops exist as well. The
 * mode counts only while nothing is drawn.
 */
function hintText(zones: ScanZone[], mode: ZoneKind): string {
  if (zones.some(isKeep)) return 'Nur der grüne Bereich geht an die KI.';
  if (zones.length > 0) return 'Die roten Bereiche bekommt die KI nicht zu sehen.';
  if (mode === 'keep') return 'Kreis mit dem Finger ein, was gescannt werden soll.';
  return 'Kreis ein, was die KI ignorieren soll.';
}
