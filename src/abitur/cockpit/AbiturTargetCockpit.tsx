import '../parts/parts.css';
import './cockpit.css';
import { useMemo, useState } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { haptics } from '#/shell/touch/haptics.ts';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { toAbiturGrade } from '../engine/gradeTable.ts';
import { planTargetGrade } from '../engine/targetGrade.ts';
import { AdvancedCountNotice } from '../wizard/AdvancedCountNotice.tsx';
import { BlockSplitPanel, NeededAveragePanel, TargetPanel, TotalPanel } from './CockpitPanels.tsx';

const FIRST_TARGET = 1.5;

/** Shows what a target grade requires. A grade that was tried but not stored survives closing. */
export function AbiturTargetCockpit(props: DialogProps) {
  const year = useActiveSchoolYear();
  return <Cockpit key={year?.id} {...props} storedTarget={year?.abitur?.targetGrade} />;
}

function Cockpit({ open, onClose, storedTarget }: DialogProps & { storedTarget?: number }) {
  const change = useChangeAbitur();
  const [tried, setTried] = useState<number | null>(null);
  const target = tried ?? storedTarget ?? FIRST_TARGET;

  function choose(grade: number) {
    haptics.selection();
    setTried(toAbiturGrade(grade));
  }

  function store(targetGrade: number | undefined) {
    if (targetGrade === undefined) haptics.light();
    else haptics.success();
    onClose();
    setTried(null);
    void change(() => ({ targetGrade }));
  }

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      eyebrow="Abitur-Rechner"
      title="Wunschschnitt"
      maxWidth="58rem"
      footer={
        <>
          {storedTarget === undefined ? (
            <span className="small mr-auto self-center max-md:hidden">
              Steht dann auch auf der Seite „Heute“
            </span>
          ) : (
            <Button variant="text" className="mr-auto" onClick={() => store(undefined)}>
              Ziel entfernen
            </Button>
          )}
          <Button variant="primary" onClick={() => store(target)}>
            Als Ziel festlegen
          </Button>
        </>
      }
    >
      <CockpitBody targetGrade={target} onChoose={choose} />
    </ModalDialog>
  );
}

function CockpitBody({
  targetGrade,
  onChoose,
}: {
  targetGrade: number;
  onChoose: (grade: number) => void;
}) {
  const { input } = useAbitur();
  const plan = useMemo(() => planTargetGrade({ ...input, targetGrade }), [input, targetGrade]);
  return (
    <div className="target-cockpit">
      <div>
        <AdvancedCountNotice />
        <TargetPanel plan={plan} onChoose={onChoose} />
        <NeededAveragePanel plan={plan} />
      </div>
      <div>
        <TotalPanel plan={plan} />
        <BlockSplitPanel plan={plan} onChoose={onChoose} />
      </div>
    </div>
  );
}
