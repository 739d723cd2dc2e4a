import { useCallback, useState } from 'react';
import { useNavigate } from 'react-router';
import type { Term } from '#/data/model/records.ts';
import type { SubjectOrder } from '#/grades/overview/subjectRows.ts';
import { subjectPath } from '#/grades/rules/subjectPath.ts';
import { OberstufeSetupWizardDialog } from '../wizard/OberstufeSetupWizardDialog.tsx';
import { OberstufeMatrix } from './OberstufeMatrix.tsx';

/** The matrix as the grades page shows it: it leads to the subjects' pages and to the wizard. */
export function MatrixWithSetup({ sortBy }: { sortBy: SubjectOrder }) {
  const navigate = useNavigate();
  const [isSettingUp, setIsSettingUp] = useState(false);
  const openSubject = useCallback(
    (id: string, term?: Term) => navigate(subjectPath(id, term)),
    [navigate],
  );

  return (
    <>
      <OberstufeMatrix
        sortBy={sortBy}
        onOpenSubject={openSubject}
        onOpenSetup={() => setIsSettingUp(true)}
      />
      <OberstufeSetupWizardDialog open={isSettingUp} onClose={() => setIsSettingUp(false)} />
    </>
  );
}
