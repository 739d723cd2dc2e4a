import { Check, ScanText } from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { type ProgressCurve, useSimulatedProgress } from '#/shell/photos/useSimulatedProgress.ts';
import { TimetableFilePicker } from './TimetableFilePicker.tsx';
import type { TimetableRecognition } from './useTimetableRecognition.ts';

const SCAN_PROGRESS: ProgressCurve = {
  firstDelayMs: 100,
  phases: [
    {
      below: 28,
      slowShare: 0.3,
      slow: { percent: [1, 3], delayMs: [180, 400] },
      fast: { percent: [3.5, 8], delayMs: [180, 400] },
    },
    {
      below: 72,
      slowShare: 0.55,
      slow: { percent: [0.8, 3], delayMs: [220, 440] },
      fast: { percent: [3.5, 9], delayMs: [350, 700] },
    },
    {
      below: 92,
      slowShare: 0.65,
      slow: { percent: [0.5, 1.7], delayMs: [300, 550] },
      fast: { percent: [2, 4.5], delayMs: [450, 800] },
    },
  ],
  creepDelayMs: 700,
};

export function TimetableCaptureStep({ recognition }: { recognition: TimetableRecognition }) {
  const { picked, busy, error, start } = recognition;
  return (
    <>
      <p>
        Fotografiere deinen Papier-Stundenplan ab (oder lade ein Foto/PDF hoch). Die KI liest
        Fächer, Uhrzeiten und Räume aus und macht daraus deinen Stundenplan.
      </p>
      <TimetableFilePicker
        picked={picked}
        fileLabel="Foto / PDF wählen"
        noteLabel="Hinweise für die KI (optional)"
        tip="Tipp: gerade von oben fotografieren, sodass der ganze Plan gut lesbar drauf ist. Mehrere Fotos gehen auch."
      />
      {error && <Notice>{error}</Notice>}
      <Button variant="primary" busy={busy} disabled={picked.items.length === 0} onClick={start}>
        Stundenplan erkennen
      </Button>
    </>
  );
}

export function TimetableAnalysingStep({ isDone }: { isDone: boolean }) {
  const percent = useSimulatedProgress(SCAN_PROGRESS, isDone);
  return (
    <EmptyState
      icon={<ScanText aria-hidden="true" className="animate-pulse" />}
      title="Stundenplan wird analysiert …"
      description="Fächer, Zeiten und Räume werden erkannt."
      action={
        <div className="mt-3 grid w-64 max-w-full">
          <ProgressBar percent={percent} label="Stundenplan wird analysiert" />
        </div>
      }
    />
  );
}

interface TimetableDoneStepProps {
  isEdit: boolean;
  /** The number of lessons stored or, after an edit, of changes. */
  count: number;
  onClose: () => void;
}

export function TimetableDoneStep({ isEdit, count, onClose }: TimetableDoneStepProps) {
  const changes =
    count === 0 ? 'Nichts geändert' : `${countOf(count, 'Änderung', 'Änderungen')} gespeichert`;
  return (
    <EmptyState
      className="pops"
      icon={<Check aria-hidden="true" />}
      tone="var(--hue-emerald)"
      title={isEdit ? changes : `${countOf(count, 'Stunde', 'Stunden')} übernommen`}
      description={
        isEdit
          ? count > 0 && 'Dein Stundenplan ist aktualisiert.'
          : 'Dein Stundenplan ist fertig. Tipp eine Stunde an, um sie feinzujustieren, falls die KI mal etwas verwechselt hat.'
      }
      action={
        <Button variant="primary" autoFocus onClick={onClose}>
          Zum Stundenplan
        </Button>
      }
    />
  );
}
