import '../setup/setup.css';
import { ArrowLeft } from 'lucide-react';
import { Fragment, useState } from 'react';
import { WallpaperArt } from '#/shell/appearance/WallpaperArt.tsx';
import { wallpaperEmojis } from '#/shell/appearance/wallpapers.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { useBackHandler } from '#/shell/layers/useBackHandler.ts';
import { useKeyboardInset } from '#/shell/touch/useKeyboardInset.ts';
import type { OnboardingAnswers } from '../answers/answers.ts';
import { clearOnboardingDraft } from '../answers/draftStorage.ts';
import { groupShares, ONBOARDING_STEP_GROUPS, stepGroupLabel } from '../answers/onboardingSteps.ts';
import type { WizardState } from '../answers/wizardState.ts';
import { STEP_SCREENS } from './stepScreens.tsx';
import { useFocusedFieldInView } from './useFocusedFieldInView.ts';
import { useLookPreview } from './useLookPreview.ts';
import { useOnboardingWizard } from './useOnboardingWizard.ts';

export interface OnboardingWizardHostProps {
  /** The pupil came to sign in. */
  initialShortcut?: boolean;
  /** Back from the first step. */
  onBack: () => void;
}

/** The setup, and a new one after "Neu anfangen". */
export function OnboardingWizardHost(props: OnboardingWizardHostProps) {
  const [attempt, setAttempt] = useState(0);

  function restart() {
    clearOnboardingDraft();
    setAttempt(attempt + 1);
  }

  return <OnboardingWizard key={attempt} {...props} onRestart={restart} />;
}

interface OnboardingWizardProps extends OnboardingWizardHostProps {
  onRestart: () => void;
}

/** The frame around the steps: the way so far, the look, and the step that is shown. */
function OnboardingWizard({ initialShortcut = false, onBack, onRestart }: OnboardingWizardProps) {
  const wizard = useOnboardingWizard(initialShortcut, onBack);
  const { state, answers, back, finish } = wizard;
  const { step, mode, direction } = state;
  const screenKey = `${step} ${mode}`;
  const canGoBack = !finish.busy;
  const keyboardInset = useKeyboardInset();
  useFocusedFieldInView(keyboardInset);
  useLookPreview(answers);
  useBackHandler(back, canGoBack);

  return (
    <div
      className="setup"
      data-direction={direction}
      style={{ '--keyboard': `${keyboardInset}px` }}
    >
      <Backdrop answers={answers} />
      <header className="setup-top">
        {/* A new one for each screen: where nothing scrolls, the last one would stay as it was. */}
        <div key={screenKey} className="setup-veil" />
        <div className="setup-bar">
          {canGoBack ? (
            <button type="button" className="round glassbar" aria-label="Zurück" onClick={back}>
              <ArrowLeft aria-hidden="true" />
            </button>
          ) : (
            <span />
          )}
          <span className="mid" aria-live="polite">
            {stepGroupLabel(step)}
          </span>
          {state.canRestart && <OnboardingRestartButton onRestart={onRestart} />}
        </div>
        <OnboardingProgressBar state={state} />
      </header>
      {/* Each screen, also each one within a step, starts afresh. */}
      <Fragment key={screenKey}>{STEP_SCREENS[step](wizard)}</Fragment>
    </div>
  );
}

function Backdrop({ answers }: { answers: OnboardingAnswers }) {
  const { homeWallpaper, homeEmojis, subjects } = answers;
  return (
    <>
      <div className="aurora" />
      <div className="pattern" />
      {homeWallpaper !== 'none' && (
        <div className="wallpaper" aria-hidden="true">
          <WallpaperArt
            kind={homeWallpaper}
            emojis={wallpaperEmojis(homeEmojis)}
            subjects={subjects}
            photo={null}
          />
        </div>
      )}
    </>
  );
}

function OnboardingProgressBar({ state }: { state: WizardState }) {
  const shares = groupShares(state.step, state.answers);
  return (
    <div className="way" aria-hidden="true">
      {ONBOARDING_STEP_GROUPS.map(({ label }, index) => (
        <i key={label} style={{ '--p': `${shares[index] * 100}%` }} />
      ))}
    </div>
  );
}

/** Asks once more with the same button, and forgets the question when the pupil turns away. */
function OnboardingRestartButton({ onRestart }: { onRestart: () => void }) {
  const [isSure, setIsSure] = useState(false);
  return (
    <Button
      variant="text"
      size="sm"
      className={classNames('restart', isSure && 'sure')}
      onClick={isSure ? onRestart : () => setIsSure(true)}
      onBlur={() => setIsSure(false)}
    >
      {isSure ? 'Alles löschen?' : 'Neu anfangen'}
    </Button>
  );
}
