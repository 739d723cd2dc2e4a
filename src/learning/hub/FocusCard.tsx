import { ArrowRight, Play } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { type FocusTimerState, hasFocusRun, isFocusBreak } from '#/data/device/focusTimerState.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FocusClock, PhaseRuler } from '../focus/FocusClock.tsx';
import { FocusDurationFields } from '../focus/FocusDurationFields.tsx';
import { FocusModeSwitch } from '../focus/FocusModeSwitch.tsx';
import { type FocusTarget, focusColor } from '../focus/focusTarget.ts';
import { startFocusTimer } from '../focus/focusTimer.ts';
import { HubTile } from './HubTile.tsx';
import { StudyingFriends } from './StudyingFriends.tsx';
import { TargetPicker, type TargetPickerProps } from './TargetPicker.tsx';

interface FocusCardProps extends TargetPickerProps {
  state: FocusTimerState;
}

export function FocusCard({ state, ...picker }: FocusCardProps) {
  const navigate = useNavigate();
  if (hasFocusRun(state)) return <RunningFocus state={state} target={picker.target} />;

  function start() {
    startFocusTimer();
    navigate('/lernen/fokus');
  }

  return (
    <HubTile name="focus" className="gap-3">
      <FocusModeSwitch mode={state.mode} />
      <TargetPicker {...picker} />
      <Button
        variant="primary"
        size="lg"
        className="min-[900px]:max-h-[76px] min-[900px]:flex-[1_0_52px]"
        icon={<Play />}
        onClick={start}
      >
        Fokus starten
      </Button>
      <FocusDurationFields state={state} />
      <StudyingFriends />
    </HubTile>
  );
}

function RunningFocus({ state, target }: { state: FocusTimerState; target: FocusTarget }) {
  const runningText = state.running ? 'Fokus läuft' : 'Angehalten';
  return (
    <HubTile
      name="focus"
      className="justify-between gap-3"
      tone={focusColor(state, target) ?? 'var(--theme-primary)'}
    >
      <span className="flex items-center gap-2.5 font-bold text-sm text-tone-text">
        {state.running && <i className="pulse" />}
        {isFocusBreak(state) ? 'Pause' : runningText}
      </span>
      <b className="hub-clock" role="timer">
        <FocusClock state={state} />
      </b>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <span className="head hyphens-auto wrap-anywhere text-xl">{target.label}</span>
        <Link className="btn tone-btn flex-none" to="/lernen/fokus">
          Zum Timer <ArrowRight aria-hidden="true" />
        </Link>
      </div>
      <PhaseRuler state={state} className="h-[24px]" />
    </HubTile>
  );
}
