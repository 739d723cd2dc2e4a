import { createPortal } from 'react-dom';
import { useAppStore } from '#/data/store/store.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import type { DialogProps } from '#/shell/kit/ModalDialog.tsx';
import { usePresence } from '#/shell/layers/usePresence.ts';
import { OberstufeSetupWizard } from './OberstufeSetupWizard.tsx';

/** Starts at the first step at every opening and in every school year. */
export function OberstufeSetupWizardDialog({ open, onClose }: DialogProps) {
  const yearId = useAppStore((state) => state.activeSchoolYearId);
  const wizardKey = useFormKey(open, yearId ?? undefined);
  const isPresent = usePresence(open);

  if (!isPresent || !yearId) return null;
  return createPortal(
    <OberstufeSetupWizard key={wizardKey} open={open} onClose={onClose} />,
    document.body,
  );
}
