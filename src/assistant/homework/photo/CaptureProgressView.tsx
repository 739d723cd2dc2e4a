import './photoCapture.css';
import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Ruler } from '#/shell/kit/ProgressBar.tsx';
import { type ProgressCurve, useSimulatedProgress } from '#/shell/photos/useSimulatedProgress.ts';
import type { CaptureMode } from '../recognition/localOcrPlugin.ts';

const STATUS_LINE_MS = 600;

const CLOUD_CAPTURE_STATUS_LINES = [
  'Fotos werden hochgeladen …',
  'Text wird erkannt …',
  'Fächer werden zugeordnet …',
  'Hausaufgaben werden erkannt …',
  'Letzter Feinschliff …',
];

const LOCAL_CAPTURE_STATUS_LINES = [
  'Text wird auf deinem iPad gelesen …',
  'Apple Intelligence prüft den Zusammenhang …',
  'Echte Hausaufgaben werden herausgefiltert …',
  'Fach und Fälligkeit werden vorsichtig zugeordnet …',
];

const TEXTS = {
  cloud: {
    headline: 'Die KI arbeitet …',
    lines: CLOUD_CAPTURE_STATUS_LINES,
    note: 'Das kann bei mehreren Fotos ein paar Sekunden dauern.',
  },
  local: {
    headline: 'Text wird auf deinem iPad gelesen …',
    lines: LOCAL_CAPTURE_STATUS_LINES,
    note: 'Es wird nichts hochgeladen.',
  },
};

const CAPTURE_PROGRESS: ProgressCurve = {
  firstDelayMs: 60,
  phases: [
    {
      below: 35,
      slowShare: 0.3,
      slow: { percent: [3.5, 7], delayMs: [80, 140] },
      fast: { percent: [7, 14], delayMs: [80, 140] },
    },
    {
      below: 80,
      slowShare: 0.5,
      slow: { percent: [2, 5.5], delayMs: [100, 180] },
      fast: { percent: [6, 13], delayMs: [150, 280] },
    },
    {
      below: 92,
      slowShare: 0.6,
      slow: { percent: [1, 2.8], delayMs: [140, 230] },
      fast: { percent: [2.5, 5], delayMs: [200, 340] },
    },
  ],
  creepDelayMs: 400,
};

export function CaptureProgressView({ mode, isDone }: { mode: CaptureMode; isDone: boolean }) {
  const { headline, lines, note } = TEXTS[mode];
  const percent = useSimulatedProgress(CAPTURE_PROGRESS, isDone);
  const [line, setLine] = useState(0);
  useDelay(line < lines.length - 1 && line, STATUS_LINE_MS, () => setLine(line + 1));

  return (
    <div className="grid justify-items-center gap-2 px-1 py-6 text-center">
      <span className="capture-orbit">
        <Sparkles aria-hidden="true" />
      </span>
      <h3 className="font-bold text-xl">{headline}</h3>
      <p role="status" className="flex items-center gap-2 text-second">
        <span className="spin size-4 shrink-0 border-2" />
        <span key={line} className="capture-status">
          {lines[line]}
        </span>
      </p>
      <div className="mt-5 mb-2 w-full">
        <Ruler percent={percent} ticks={50} tone="var(--theme-primary)" label={headline} />
      </div>
      <p className="small">{note}</p>
    </div>
  );
}
