import { TriangleAlert } from 'lucide-react';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { ToastMessage } from '#/shell/kit/Toast.tsx';
import { ChipOptionRow } from '../chips/ChipOptionRow.tsx';
import { useChipOptions } from '../chips/useChipOptions.ts';
import { pickerRow } from '../line/captureLine.ts';
import type { CaptureBar } from './useCaptureBar.ts';

/** With a draft: its picker and why it was not saved. Without one: the undo toast. */
export function AboveBar({ bar }: { bar: CaptureBar }) {
  const {
    control,
    feedback: { toast },
    saving,
    undoing,
  } = bar;
  return (
    <div className="capture-above">
      {control.draft && saving.error && (
        <div className="capture-panel">
          <SaveFailure error={saving.error} />
        </div>
      )}
      {control.draft && control.line.picker && <SlotPicker key={control.line.picker} bar={bar} />}
      {!control.draft && toast && (
        <ToastMessage
          icon={undoing.error ? <TriangleAlert /> : undefined}
          actionLabel="Rückgängig"
          onAction={() => undoing.run(toast)}
        >
          {undoing.error ? 'Das hat nicht geklappt.' : toast.message}
        </ToastMessage>
      )}
    </div>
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
