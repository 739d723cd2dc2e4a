import { useEffect, useState } from 'react';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance } from '#/shell/appearance/appearance.ts';
import { WallpaperArt } from '#/shell/appearance/WallpaperArt.tsx';
import { wallpaperEmojis } from '#/shell/appearance/wallpapers.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { useBackHandler } from '#/shell/layers/useBackHandler.ts';
import { onAccentColor, readAccentFill } from '#/shell/setup/onAccent.ts';
import { SetupFrame } from '#/shell/setup/SetupFrame.tsx';
import type { OnboardingAnswers } from '../answers/answers.ts';
import { clearOnboardingDraft } from '../answers/draftStorage.ts';
import { groupShares, stepGroupLabel } from '../answers/onboardingSteps.ts';
import { STEP_SCREENS } from './stepScreens.tsx';
import { useOnboardingWizard } from './useOnboardingWizard.ts';

interface OnboardingWizardHostProps {
  /** The pupil wants to sign in, not to create an account. */
  initialShortcut?: boolean;
  /** Called when going back leaves the setup. */
  onBack: () => void;
}

/** Shows the setup, and mounts a new one after "Neu anfangen". */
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

/** The frame around the current step, with the progress and the chosen look. */
function OnboardingWizard({ initialShortcut = false, onBack, onRestart }: OnboardingWizardProps) {
  const wizard = useOnboardingWizard(initialShortcut, onBack);
  const { state, answers, back, finish } = wizard;
  const { step, mode, direction } = state;
  const canGoBack = !finish.busy;
  const Screen = STEP_SCREENS[step];
  useLookPreview(answers);
  useBackHandler(back, canGoBack);

  return (
    <SetupFrame
      title={stepGroupLabel(step)}
      shares={groupShares(step, answers)}
      screenKey={`${step} ${mode}`}
      direction={direction}
      onBack={canGoBack ? back : undefined}
      action={state.canRestart && <OnboardingRestartButton onRestart={onRestart} />}
      backdrop={<Backdrop answers={answers} />}
    >
      <Screen {...wizard} />
    </SetupFrame>
  );
}

function Backdrop({ answers }: { answers: OnboardingAnswers }) {
  const { homeWallpaper, homeEmojis, subjects } = answers;
  return (
    <>
      <div className="aurora-layer" />
      <div className="pattern-layer" />
      {homeWallpaper !== 'none' && (
        <div className="wallpaper-layer" aria-hidden="true">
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

/** Needs a second press to confirm. Losing the focus cancels the first press. */
function OnboardingRestartButton({ onRestart }: { onRestart: () => void }) {
  const [isSure, setIsSure] = useState(false);
  return (
    <Button
      variant="text"
      size="sm"
      className={classNames('-mr-2', isSure && 'bad')}
      onClick={isSure ? onRestart : () => setIsSure(true)}
      onBlur={() => setIsSure(false)}
    >
      {isSure ? 'Alles löschen?' : 'Neu anfangen'}
    </Button>
  );
}

/** Shows the chosen look on the page before it is stored. */
function useLookPreview(answers: OnboardingAnswers): void {
  const { colorTheme, themeMode, bgPattern, homeWallpaper, homeEmojis } = answers;
  // Every change of the settings applies the stored look, so the chosen one is applied again.
  const settings = useAppStore((state) => state.settings);

  useEffect(() => {
    const look = { colorTheme, theme: themeMode, bgPattern, homeWallpaper, homeEmojis };
    applyAppearance({ ...DEFAULT_SETTINGS, ...settings, ...look, id: 'app' });
    const { style } = document.documentElement;
    style.setProperty('--on-accent', onAccentColor(readAccentFill()));
    return () => void style.removeProperty('--on-accent');
  }, [settings, colorTheme, themeMode, bgPattern, homeWallpaper, homeEmojis]);
}
