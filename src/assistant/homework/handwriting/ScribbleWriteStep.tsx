import './handwriting.css';
import { Eraser, PenLine, Trash2, Undo2 } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import type { Paper } from './usePaper.ts';
import type { Scribble } from './useScribble.ts';

const PENCIL_TOOLS: SegmentOption<Paper['tool']>[] = [
  { value: 'pen', label: 'Schreiben', icon: <PenLine /> },
  { value: 'eraser', label: 'Radieren', icon: <Eraser /> },
];

export function ScribbleWriteStep({ scribble }: { scribble: Scribble }) {
  const { paper, isReading, hint, error } = scribble;
  const tools = [
    { label: 'Rückgängig', icon: <Undo2 />, run: paper.undo },
    { label: 'Blatt leeren', icon: <Trash2 />, run: paper.clear },
  ];
  return (
    <>
      <div className="flex select-none flex-wrap items-center justify-end gap-1.5">
        <p className="small mr-1.5 flex-1 basis-44">
          Schreib alles auf, was du aufhast – Fach als Überschrift, Klammern für gemeinsame Termine,
          Kreis fasst zusammen, Strich trennt.
        </p>
        {paper.isPencil && (
          <div className="w-64">
            <SegmentedControl
              options={PENCIL_TOOLS}
              value={paper.tool}
              onChange={paper.chooseTool}
            />
          </div>
        )}
        {tools.map(({ label, icon, run }) => (
          <Button key={label} icon={icon} title={label} disabled={isReading} onClick={run} />
        ))}
      </div>
      <div ref={paper.area} className="scribble-paper">
        {!paper.mayHaveInk && <p>Alles hier reinschreiben …</p>}
        {!paper.isPencil && <canvas ref={paper.attachCanvas} aria-label="Blatt" />}
      </div>
      {hint && <Notice kind="info">{hint}</Notice>}
      {error && <Notice>{error}</Notice>}
    </>
  );
}
