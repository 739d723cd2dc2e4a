import { useState } from 'react';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';

interface DeckNameDialogProps extends DialogProps {
  title: string;
  placeholder?: string;
  /** Only read when the dialog opens. */
  initialValue?: string;
  saveLabel?: string;
  /** Gets the trimmed name; the dialog closes once it is stored. */
  onSubmit: (name: string) => Promise<unknown>;
}

/** Asks for the name of a folder or topic. */
export function DeckNameDialog(props: DeckNameDialogProps) {
  const formKey = useFormKey(props.open, undefined);
  return formKey > 0 && <NameForm key={formKey} {...props} />;
}

function NameForm(props: DeckNameDialogProps) {
  const { open, onClose, title } = props;
  const [name, setName] = useState(props.initialValue ?? '');
  const saving = useAction(async () => {
    await props.onSubmit(name.trim());
    onClose();
  });

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title={title}
      maxWidth="28rem"
      onSave={saving.run}
      saveLabel={props.saveLabel}
      saveDisabled={!name.trim()}
      saveBusy={saving.busy}
    >
      <SaveFailure error={saving.error} />
      <TextField
        label="Name"
        autoFocus
        placeholder={props.placeholder}
        value={name}
        onChange={setName}
      />
    </ModalDialog>
  );
}
