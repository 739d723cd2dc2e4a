import { useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAbitur } from '../choices/useAbitur.ts';
import { OberstufeSetupWizardDialog } from './OberstufeSetupWizardDialog.tsx';

/** Asks for the right number of advanced courses. They are marked in the wizard's first step. */
export function AdvancedCountNotice() {
  const { courseCountWarning } = useAbitur().result;
  const [isMarking, setIsMarking] = useState(false);
  return (
    <>
      {courseCountWarning && (
        <Notice kind="warning">
          {courseCountWarning} Sonst kann die Prognose falsch sein.
          <div className="mt-2.5">
            <Button size="sm" onClick={() => setIsMarking(true)}>
              Leistungsfächer markieren
            </Button>
          </div>
        </Notice>
      )}
      <OberstufeSetupWizardDialog open={isMarking} onClose={() => setIsMarking(false)} />
    </>
  );
}
