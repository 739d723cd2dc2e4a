import { type FormEvent, useEffect, useRef } from 'react';
import { askToConfirm } from './askToConfirm.tsx';
import { type DialogFields, DialogFrame, type DialogName } from './DialogFrame.tsx';

const TYPED_FIELDS =
  'textarea, input:not([type=search], [type=checkbox], [type=radio], [type=file])';

/** What every dialog gets from its owner. */
export interface DialogProps {
  open: boolean;
  onClose: () => void;
}

interface FormFields extends Omit<DialogFields, 'onLeave' | 'onTapBeside' | 'onChange'> {
  /**
   * While true, a tap beside the dialog does nothing, and Escape, Back and a pull downwards ask
   * first. By default, it is true once something has been typed, except in a detail sheet or a
   * search field.
   */
  hasChanges?: boolean;
}

export type ModalDialogProps = FormFields & DialogName;

/** For every form and detail sheet. Only its buttons discard typed text without asking. */
export function ModalDialog({ hasChanges, ...frame }: ModalDialogProps) {
  const { open, onClose, headerBand, onSave } = frame;
  const hasTyped = useRef(false);
  useEffect(() => {
    if (!open) hasTyped.current = false;
  }, [open]);

  // A detail sheet stores what is typed without being asked, at the latest when it closes.
  const isDetail = Boolean(headerBand) && !onSave;
  const holdsText = () => hasChanges ?? hasTyped.current;

  function noteTyping({ target, currentTarget }: FormEvent<HTMLElement>) {
    const field = target as Element;
    // React also passes on the events of a dialog that is rendered inside this one.
    if (!isDetail && currentTarget.contains(field) && field.matches(TYPED_FIELDS)) {
      hasTyped.current = true;
    }
  }

  async function leave() {
    if (!holdsText() || (await askToDiscard())) onClose();
  }

  return (
    <DialogFrame
      {...frame}
      onLeave={leave}
      onTapBeside={() => holdsText() || onClose()}
      onChange={noteTyping}
    />
  );
}

function askToDiscard(): Promise<boolean> {
  return askToConfirm({
    title: 'Eingabe verwerfen?',
    text: 'Sie ist noch nicht gespeichert.',
    confirmLabel: 'Verwerfen',
    cancelLabel: 'Weiter bearbeiten',
    danger: true,
  });
}
