import { Check, Pause, Play, SkipForward, Trash2 } from 'lucide-react';
import { type FocusTimerState, hasFocusRun, isFocusBreak } from '#/data/device/focusTimerState.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { finishFocusSessionOnce } from './finishService.ts';
import {
  pauseFocusTimer,
  resetFocusTimer,
  restartFocusPhase,
  startFocusTimer,
} from './focusTimer.ts';

export function FocusControls({ state }: { state: FocusTimerState }) {
  const hasRun = hasFocusRun(state);
  const finishing = useAction(async () => void (await finishFocusSessionOnce(useAppStore)));

  return (
    <div className="focus-page-controls">
      {finishing.error && hasRun && (
        <div className="w-full">
          <Notice title="Das hat nicht geklappt.">
            Deine Lernzeit ist noch da. Versuch es noch einmal.
          </Notice>
        </div>
      )}
      {isFocusBreak(state) && (
        <Button
          variant="tone"
          size="lg"
          className="max-[479px]:w-full"
          icon={<SkipForward />}
          onClick={restartFocusPhase}
        >
          Pause überspringen
        </Button>
      )}
      {hasRun && !state.running && (
        <Button size="lg" icon={<Trash2 />} title="Session verwerfen" onClick={askToDiscard} />
      )}
      <Button
        variant="primary"
        size="lg"
        className="max-[479px]:flex-1 max-[479px]:px-[14px]"
        icon={state.running ? <Pause /> : <Play />}
        onClick={state.running ? pauseFocusTimer : startFocusTimer}
      >
        {mainLabel(state)}
      </Button>
      {hasRun && (
        <Button
          size="lg"
          className={classNames(
            'whitespace-nowrap',
            state.running
              ? 'max-[479px]:flex-1 max-[479px]:px-[14px]'
              : 'max-[479px]:order-first max-[479px]:w-full',
          )}
          icon={<Check />}
          busy={finishing.busy}
          onClick={() => finishing.run()}
        >
          Beenden & speichern
        </Button>
      )}
    </div>
  );
}

function mainLabel(state: FocusTimerState): string {
  if (state.running) return isFocusBreak(state) ? 'Anhalten' : 'Pause';
  return hasFocusRun(state) ? 'Fortsetzen' : 'Start';
}

async function askToDiscard(): Promise<void> {
  const isSure = await askToConfirm({
    title: 'Session verwerfen?',
    text: (
      <>
        Die bisher gelernte Zeit wird <b>nicht</b> gespeichert und taucht in keiner Statistik auf.
      </>
    ),
    confirmLabel: 'Verwerfen',
    danger: true,
  });
  if (isSure) resetFocusTimer();
}
