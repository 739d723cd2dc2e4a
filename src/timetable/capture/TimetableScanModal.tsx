import { ArrowLeft, Camera, WandSparkles } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useAiConsent } from '#/shell/consent/useAiConsent.tsx';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { AiQuotaChip } from '#/shell/quota/AiQuotaChip.tsx';
import { EditReview, ScanReview } from './ReviewSteps.tsx';
import { TimetableAnalysingStep, TimetableCaptureStep, TimetableDoneStep } from './ScanSteps.tsx';
import { type TimetableRecognition, useTimetableRecognition } from './useTimetableRecognition.ts';

/** How long the full progress bar is shown before the result. */
const FULL_BAR_MS = 500;

const TITLES = {
  capture: 'Stundenplan abfotografieren',
  generating: 'Stundenplan abfotografieren',
  review: 'So sieht dein Plan aus',
  edit: 'Stundenplan bearbeiten',
  done: 'Fertig!',
};

interface TimetableScanModalProps extends DialogProps {
  /** The rotation week (A, B …) that is edited, or proposed for the recognised lessons. */
  initialWeekId?: string | null;
  /** "scan" reads a photo, "edit" changes the stored timetable. */
  mode?: 'scan' | 'edit';
  /** Receives the rotation week in which a recognised timetable was stored. */
  onWeekWritten?: (weekId: string) => void;
}

export function TimetableScanModal(props: TimetableScanModalProps) {
  // Each opening mounts a new flow, so that a late response to an earlier one is ignored.
  const flowKey = useFormKey(props.open, props.mode);
  return flowKey > 0 && <ScanFlow key={flowKey} {...props} />;
}

function ScanFlow(props: TimetableScanModalProps) {
  const { open, onClose, initialWeekId, mode, onWeekWritten } = props;
  const subjects = useAppStore((state) => state.subjects);
  const { checkConsent, modal } = useAiConsent({ onRefuse: mode === 'edit' ? undefined : onClose });
  const recognition = useTimetableRecognition(subjects, checkConsent);
  const scanStep = useScanStep(recognition);
  const [count, setCount] = useState<number | null>(null);
  const [isEdited, setIsEdited] = useState(false);

  const isEdit = mode === 'edit';
  const openStep = isEdit ? 'edit' : scanStep;
  const step = count === null ? openStep : 'done';
  const isReview = step === 'review' || step === 'edit';
  const { draft, dropDraft, picked } = recognition;
  const review = {
    initialWeekId,
    checkConsent,
    onApplied(applied: number, weekId?: string) {
      setCount(applied);
      if (weekId) onWeekWritten?.(weekId);
    },
  };

  return (
    <>
      <ModalDialog
        open={open}
        onClose={onClose}
        title={TITLES[step]}
        headerBadge={
          step === 'review' ? (
            <Button size="sm" icon={<ArrowLeft />} aria-label="Zurück" onClick={dropDraft} />
          ) : (
            <Tile tone="var(--theme-primary)">{isEdit ? <WandSparkles /> : <Camera />}</Tile>
          )
        }
        headerRight={<AiQuotaChip />}
        maxWidth={isReview ? '60rem' : undefined}
        hasChanges={step !== 'done' && (isEdited || picked.items.length > 0)}
      >
        {step === 'capture' && <TimetableCaptureStep recognition={recognition} />}
        {step === 'generating' && <TimetableAnalysingStep isDone={draft !== null} />}
        {step === 'review' && draft && (
          <ScanReview {...review} recognized={draft} onRetake={dropDraft} />
        )}
        {step === 'edit' && <EditReview {...review} onEdited={setIsEdited} />}
        {count !== null && <TimetableDoneStep isEdit={isEdit} count={count} onClose={onClose} />}
      </ModalDialog>
      {modal}
    </>
  );
}

function useScanStep({ draft, isReading }: TimetableRecognition) {
  const [shownDraft, setShownDraft] = useState(draft);
  useEffect(() => {
    const timer = setTimeout(() => setShownDraft(draft), FULL_BAR_MS);
    return () => clearTimeout(timer);
  }, [draft]);

  if (!draft) return isReading ? 'generating' : 'capture';
  return draft === shownDraft ? 'review' : 'generating';
}
