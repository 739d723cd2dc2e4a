import './newYear.css';
import { X } from 'lucide-react';
import { type FunctionComponent, useEffect, useLayoutEffect } from 'react';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';
import { SetupFrame } from '#/shell/setup/SetupFrame.tsx';
import { YEAR_SCREENS } from '../yearSetup/yearScreens.tsx';
import type { NewYearStep } from './newYearSteps.ts';
import { YearDetailsStep } from './steps/YearDetailsStep.tsx';
import { YearSummaryStep } from './steps/YearSummaryStep.tsx';
import { YearTransitionStep } from './steps/YearTransitionStep.tsx';
import type { YearSavingOptions } from './useYearSaving.ts';
import { useYearWizard, type YearWizard } from './useYearWizard.ts';
import { clearYearDraft } from './yearDraft.ts';

const SCREENS: Record<NewYearStep, FunctionComponent<YearWizard>> = {
  ...YEAR_SCREENS,
  transition: YearTransitionStep,
  details: YearDetailsStep,
  summary: YearSummaryStep,
};

interface NewSchoolYearWizardProps extends YearSavingOptions {
  /** False while it fades out. */
  open: boolean;
  saving: boolean;
}

/** Asks for everything about a new school year, which is only created in the summary. */
export function NewSchoolYearWizard(props: NewSchoolYearWizardProps) {
  const { open, required, saving, onClose } = props;
  const wizard = useYearWizard(props);
  const { step, mode, back } = wizard;
  const screen = `${step} ${mode}`;
  const layer = useFocusTrap<HTMLDivElement>(open);
  const title = titleOf(required, Boolean(wizard.activeYear));
  const Screen = SCREENS[step];

  useLayer(open, () => {
    if (back) back();
    else if (!required && !saving) onClose();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the draft is deleted when the wizard closes or unmounts
  useEffect(() => clearYearDraft, [open]);
  // While the wizard is open, screen readers must not reach the app below it. The app must be
  // reachable again before the focus returns to it, hence the layout effect.
  useLayoutEffect(() => {
    const app = document.getElementById('root');
    if (!open || !app) return;
    app.inert = true;
    return () => {
      app.inert = false;
    };
  }, [open]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new screen is scrolled to its top
  useLayoutEffect(() => {
    if (layer.current) layer.current.scrollTop = 0;
  }, [screen]);

  return (
    <div
      ref={layer}
      className="year-wizard"
      role="dialog"
      aria-modal="true"
      aria-label={title}
      tabIndex={-1}
      inert={!open}
      data-no-swipe=""
    >
      <SetupFrame
        title={title}
        shares={sharesOf(wizard)}
        screenKey={screen}
        direction={wizard.direction}
        onBack={back}
        action={!required && <CancelButton disabled={saving} onClick={onClose} />}
        backdrop={<div className="aurora-layer" />}
      >
        <Screen {...wizard} />
      </SetupFrame>
    </div>
  );
}

function CancelButton(props: { disabled: boolean; onClick: () => void }) {
  return (
    <button
      type="button"
      className="bar-button glass-bar size-(--tap)"
      aria-label="Abbrechen"
      {...props}
    >
      <X aria-hidden="true" />
    </button>
  );
}

function titleOf(required: boolean, hasActiveYear: boolean): string {
  if (required) return 'Aktuelles Schuljahr erforderlich';
  return hasActiveYear ? 'Schuljahreswechsel' : 'Neues Schuljahr anlegen';
}

/** The progress of each step, 0 or 1. The progress bar has no part for `transition`. */
function sharesOf({ step, steps }: YearWizard): number[] {
  const place = steps.indexOf(step);
  return steps.flatMap((one, index) => (one === 'transition' ? [] : Number(index <= place)));
}
