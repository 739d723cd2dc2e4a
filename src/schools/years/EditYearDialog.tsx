import { useState } from 'react';
import type { SchoolYear } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { BeruflichConversionPanel } from './BeruflichConversionPanel.tsx';
import { GradeLevelFields } from './GradeLevelFields.tsx';

export interface YearDialogProps extends DialogProps {
  year: SchoolYear;
}

/** Must be mounted anew for each opening: otherwise the field keeps the name typed before. */
export function EditYearDialog({ open, year: opened, onClose }: YearDialogProps) {
  const year =
    useAppStore((state) => state.schoolYears.find(({ id }) => id === opened.id)) ?? opened;
  const updateSchoolYear = useAppStore((state) => state.updateSchoolYear);
  const [typed, setTyped] = useState(opened.name);
  const name = typed.trim();
  const saving = useAction(async () => {
    if (name !== opened.name) await updateSchoolYear(year.id, { name });
    onClose();
  });

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Schuljahr bearbeiten"
      onSave={saving.run}
      saveBusy={saving.busy}
      saveDisabled={!name}
    >
      <SaveFailure error={saving.error} />
      <TextField label="Name" autoFocus maxLength={40} value={typed} onChange={setTyped} />
      {!year.archived &&
        (year.oberstufe ? (
          <BeruflichConversionPanel year={year} onDone={onClose} />
        ) : (
          <GradeLevelFields year={year} />
        ))}
    </ModalDialog>
  );
}
