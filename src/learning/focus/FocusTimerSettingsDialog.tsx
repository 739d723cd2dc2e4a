import { Lock } from 'lucide-react';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { FocusDurationFields } from './FocusDurationFields.tsx';
import { FocusModeSwitch } from './FocusModeSwitch.tsx';
import { useFocusTimer } from './useFocusTimer.ts';

interface FocusTimerSettingsDialogProps extends DialogProps {
  /** True while a run exists, whose settings cannot be changed. */
  locked: boolean;
}

export function FocusTimerSettingsDialog({ open, onClose, locked }: FocusTimerSettingsDialogProps) {
  const state = useFocusTimer();
  return (
    <ModalDialog open={open} onClose={onClose} title="Timer-Einstellungen">
      {locked && (
        <Notice kind="warning" icon={<Lock aria-hidden="true" />}>
          Beende erst die laufende Session – dann lässt sich der Timer wieder umstellen.
        </Notice>
      )}
      <FormField label="Art">
        <fieldset disabled={locked} className="min-w-0 disabled:opacity-50">
          <FocusModeSwitch mode={state.mode} />
        </fieldset>
      </FormField>
      <FocusDurationFields state={state} disabled={locked} />
    </ModalDialog>
  );
}
