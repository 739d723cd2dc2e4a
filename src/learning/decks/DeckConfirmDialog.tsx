import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';

interface DeckConfirmDialogProps extends DialogProps {
  title: string;
  description: ReactNode;
  choices: { label: string; danger?: boolean; action: () => void }[];
}

/** A question with several answers besides "Abbrechen"; `askToConfirm` has only one. */
export function DeckConfirmDialog(props: DeckConfirmDialogProps) {
  const { open, onClose, title, description, choices } = props;
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      dialogLabel={title}
      maxWidth="28rem"
      contentClassName="sheet-question"
      footer={
        <div className="grid grow gap-2">
          {choices.map(({ label, danger, action }) => (
            <Button
              key={label}
              variant={danger ? 'danger' : 'primary'}
              onClick={() => {
                action();
                onClose();
              }}
            >
              {label}
            </Button>
          ))}
          <Button onClick={onClose}>Abbrechen</Button>
        </div>
      }
    >
      <h2>{title}</h2>
      <div>{description}</div>
    </ModalDialog>
  );
}
