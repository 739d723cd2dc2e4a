import { previewCustomHue } from '#/shell/appearance/appearance.ts';
import { buildCustomTheme } from '#/shell/appearance/palette.ts';

interface CustomHuePanelProps {
  /** 0 to 359 */
  hue: number;
  /** Called on every movement. The panel itself changes the colours of the page. */
  onDrag: (hue: number) => void;
  onRelease: () => void;
}

/** Lets the pupil create a colour theme by choosing its hue. */
export function CustomHuePanel({ hue, onDrag, onRelease }: CustomHuePanelProps) {
  function drag(next: number) {
    onDrag(next);
    previewCustomHue(next);
  }

  return (
    <div className="hue-panel">
      <div>
        <b className="title flex items-center gap-2">
          Farbton
          <i
            className="size-[18px] rounded-full"
            style={{ background: buildCustomTheme(hue).primary }}
          />
        </b>
        <input
          type="range"
          className="range hue-range"
          aria-label="Farbton wählen"
          min={0}
          max={359}
          value={hue}
          onChange={(event) => drag(event.target.valueAsNumber)}
          onPointerUp={onRelease}
          onPointerCancel={onRelease}
          onKeyUp={onRelease}
        />
        <p className="small">
          Nur der Farbton ist wählbar – Sättigung und Helligkeit setzen wir passend, damit immer
          genug Kontrast bleibt.
        </p>
      </div>
    </div>
  );
}
