import { Check, ScanText } from 'lucide-react';
import { useEffect, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { FIRST_TICK, nextProgressTick } from './simulatedProgress.ts';
import { TimetableFilePicker } from './TimetableFilePicker.tsx';
import type { TimetableRecognition } from './useTimetableRecognition.ts';

const MIN_BAR_PERCENT = 4;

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
  const [tick, setTick] = useState(FIRST_TICK);
  useEffect(() => {
    if (isDone) return;
    const timer = setTimeout(() => setTick(nextProgressTick), tick.delayMs);
    return () => clearTimeout(timer);
  }, [tick, isDone]);

  const percent = isDone ? 100 : Math.max(MIN_BAR_PERCENT, Math.round(tick.percent));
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

export interface TimetableDoneStepProps {
  isEdit: boolean;
  /** Of the lessons written, or of the changes. */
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
          ? 'Dein Stundenplan ist aktualisiert.'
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
