import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { ToastMessage } from '#/shell/kit/Toast.tsx';
import { ChipOptionRow } from '../chips/ChipOptionRow.tsx';
import { useChipOptions } from '../chips/useChipOptions.ts';
import { pickerRow } from '../line/captureLine.ts';
import type { SavedEntry } from '../saving/useSaveDraft.ts';
import type { CaptureBar } from './useCaptureBar.ts';

const UNDO_TOAST_MS = 5000;

/** The choices for the tapped chip, the reason why the draft was not saved, or the undo toast. */
export function AboveBar({ bar }: { bar: CaptureBar }) {
  const { control, feedback, saveError, refusal, inputRef } = bar;
  return (
    <div className="capture-above">
      {saveError && (
        <div className="capture-panel self-stretch">
          <SaveFailure error={saveError} />
        </div>
      )}
      {refusal && (
        <div className="capture-panel self-stretch">
          {refusal === 'several-entries' ? (
            <Notice kind="warning" title="Das sind mehrere Einträge.">
              Schreib sie bitte einzeln, damit keiner verloren geht.
            </Notice>
          ) : (
            <Notice kind="warning" title="Der Tag ist unklar.">
              Schreib bitte das genaue Datum, zum Beispiel „12.10.“.
            </Notice>
          )}
        </div>
      )}
      {control.draft && control.line.picker && <SlotPicker key={control.line.picker} bar={bar} />}
      {!control.draft && feedback.toast && (
        <UndoToast
          entry={feedback.toast}
          onHide={(hadFocus) => {
            feedback.hideToast();
            if (hadFocus) inputRef.current?.focus();
          }}
        />
      )}
    </div>
  );
}

interface UndoToastProps {
  entry: SavedEntry;
  onHide: (hadFocus: boolean) => void;
}

function UndoToast({ entry, onHide }: UndoToastProps) {
  const [hasFocus, setHasFocus] = useState(false);
  useDelay(!hasFocus, UNDO_TOAST_MS, () => onHide(false));
  const { run, error } = useAction(async () => {
    await entry.revert();
    onHide(hasFocus);
  });
  return (
    <ToastMessage
      icon={error ? <TriangleAlert /> : undefined}
      actionLabel="Rückgängig"
      onAction={run}
      onFocusChange={setHasFocus}
    >
      {error ? 'Das hat nicht geklappt.' : entry.message}
    </ToastMessage>
  );
}

function SlotPicker({ bar: { control, context, inputRef } }: { bar: CaptureBar }) {
  const { line, draft } = control;
  const { system, config } = context;
  const options = useChipOptions(line.picker, {
    mode: 'create',
    subjectId: draft?.subjectId,
    system,
    config,
  });

  function pick(optionId: string) {
    control.pick(optionId);
    inputRef.current?.focus();
  }

  return <ChipOptionRow {...pickerRow(line, options)} onPick={pick} />;
}
