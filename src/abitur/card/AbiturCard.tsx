import '../parts/parts.css';
import './abiturCard.css';
import { GraduationCap, Pencil, Settings2 } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAbitur, useTooEarly } from '../choices/useAbitur.ts';
import { AbiturTargetCockpit } from '../cockpit/AbiturTargetCockpit.tsx';
import { SURPLUS_WARNING, struckWarning } from '../engine/warnings.ts';
import { ExamSubjectEditorDialog } from '../examEditor/ExamSubjectEditorDialog.tsx';
import { DoubledExams } from '../parts/DoubledExams.tsx';
import { abiturYearText, UPPER_SCHOOL_SETTINGS_PATH } from '../parts/display.ts';
import { UnconfirmedRules } from '../parts/UnconfirmedRules.tsx';
import { UncountedExams } from '../parts/UncountedExams.tsx';
import { AdvancedCountNotice } from '../wizard/AdvancedCountNotice.tsx';
import { OberstufeSetupWizardDialog } from '../wizard/OberstufeSetupWizardDialog.tsx';
import { ExamChoiceNotice } from './ExamChoiceNotice.tsx';
import { ExamSlots } from './ExamSlots.tsx';
import { HurdleBox } from './HurdleBox.tsx';
import { MissingPaper } from './MissingPaper.tsx';
import { OralAdvancedExam } from './OralAdvancedExam.tsx';
import { Prognosis, TooEarly } from './Prognosis.tsx';
import { TargetLine } from './TargetLine.tsx';
import { VocationalDiploma } from './VocationalDiploma.tsx';

type Dialog = 'editor' | 'wizard' | 'cockpit';

export function AbiturCard() {
  const year = useActiveSchoolYear();
  const view = useAbitur();
  const tooEarly = useTooEarly();
  const [dialog, setDialog] = useState<Dialog | null>(null);
  if (!year?.oberstufe) return null;

  const close = () => setDialog(null);
  const openCockpit = () => setDialog('cockpit');
  return (
    <section className="card abitur-card" id="abitur" aria-labelledby="abitur-title">
      <CardHeader onOpen={setDialog} />
      {tooEarly ? (
        <TooEarly view={view} reason={tooEarly} onOpenCockpit={openCockpit} />
      ) : (
        <>
          <Prognosis view={view} onOpenCockpit={openCockpit} />
          <HurdleBox view={view} />
          <UnconfirmedRules />
          <MissingPaper view={view} />
          <AdvancedCountNotice />
          <ExamSlots view={view} onEdit={() => setDialog('editor')} />
          <OralAdvancedExam view={view} />
          <DoubledExams examSubjectIds={view.countingExamIds} />
          <UncountedExams />
          <ExamChoiceNotice view={view} />
          {view.result.hasSurplusDuties && <Notice kind="warning">{SURPLUS_WARNING}</Notice>}
          {view.result.struckDuties.length > 0 && (
            <Notice kind="warning">{struckWarning(view.result)}</Notice>
          )}
          <TargetLine plan={view.plan} onOpenCockpit={openCockpit} />
          <VocationalDiploma input={view.input} />
        </>
      )}
      <ExamSubjectEditorDialog open={dialog === 'editor'} onClose={close} />
      <OberstufeSetupWizardDialog open={dialog === 'wizard'} onClose={close} />
      <AbiturTargetCockpit open={dialog === 'cockpit'} onClose={close} />
    </section>
  );
}

function CardHeader({ onOpen }: { onOpen: (dialog: Dialog) => void }) {
  const view = useAbitur();
  const { abitur, calculator, minExamCount } = view;
  const navigate = useNavigate();
  const needsSetup = abitur.examSubjectIds.length < minExamCount && !abitur.examSubjectsDeferred;
  return (
    <header className="abitur-card-head">
      <span className="chipicon">
        <GraduationCap />
      </span>
      <h2 id="abitur-title">Abitur</h2>
      <span className="small order-1 basis-full md:order-none md:flex-1">
        {calculator.stateName} · {abiturYearText(view)} · Qualifikationsphase
      </span>
      <Button size="sm" icon={<Pencil />} onClick={() => onOpen('editor')}>
        Fächer anpassen
      </Button>
      <Button
        size="sm"
        icon={<Settings2 />}
        className="max-md:w-9 max-md:px-0"
        aria-label="Einstellungen"
        onClick={() => (needsSetup ? onOpen('wizard') : navigate(UPPER_SCHOOL_SETTINGS_PATH))}
      >
        <span className="max-md:hidden">Einstellungen</span>
      </Button>
    </header>
  );
}
