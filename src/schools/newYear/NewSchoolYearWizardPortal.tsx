import { Suspense, useState } from 'react';
import { createPortal } from 'react-dom';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import type { DialogProps } from '#/shell/kit/ModalDialog.tsx';
import { usePresence } from '#/shell/layers/usePresence.ts';
import { useOwnSchoolYear } from './useOwnSchoolYear.ts';
import type { YearSavingOptions } from './useYearSaving.ts';

const NewSchoolYearWizard = lazyPart(
  async () => (await import('./NewSchoolYearWizard.tsx')).NewSchoolYearWizard,
  () => null,
);

interface NewSchoolYearWizardPortalProps
  extends DialogProps,
    Partial<Pick<YearSavingOptions, 'required' | 'isQuick' | 'putOff'>> {}

/**
 * Shows the wizard above the app. It starts again from the beginning whenever it opens, and when
 * the active school year changes.
 */
export function NewSchoolYearWizardPortal(props: NewSchoolYearWizardPortalProps) {
  const { open, onClose, required = false, isQuick = false, putOff } = props;
  const isPresent = usePresence(open);
  const activeYearId = useOwnSchoolYear()?.id;
  const [saving, setSaving] = useState(false);
  const [instance, setInstance] = useState({ key: 0, open, activeYearId });

  // Finishing the wizard also changes the active year, but must not restart the wizard.
  const isOutdated = !saving && activeYearId !== instance.activeYearId;
  if (open !== instance.open || isOutdated) {
    setInstance({ key: instance.key + Number(open), open, activeYearId });
  }

  if (!isPresent) return null;
  return createPortal(
    <Suspense>
      <NewSchoolYearWizard
        key={instance.key}
        open={open}
        required={required}
        isQuick={isQuick}
        putOff={putOff}
        saving={saving}
        onSaving={setSaving}
        onClose={onClose}
      />
    </Suspense>,
    document.body,
  );
}
