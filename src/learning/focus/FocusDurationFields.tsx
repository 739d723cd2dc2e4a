import type { FocusTimerState } from '#/data/device/focusTimerState.ts';
import { SliderField } from '#/shell/kit/SliderField.tsx';
import { updateFocusTimer } from './focusTimer.ts';

const SLIDERS = {
  timerMin: { label: 'Dauer', min: 5, max: 180, step: 5 },
  pomoFocusMin: { label: 'Fokus', min: 5, max: 90, step: 5 },
  pomoBreakMin: { label: 'Pause', min: 1, max: 30, step: 1 },
};

interface FocusDurationFieldsProps {
  state: FocusTimerState;
  disabled?: boolean;
}

export function FocusDurationFields({ state, disabled }: FocusDurationFieldsProps) {
  if (state.mode === 'stopwatch') {
    return (
      <p className="small grid min-h-12 place-items-center">Zählt hoch, bis du sie beendest.</p>
    );
  }

  const fields: (keyof typeof SLIDERS)[] =
    state.mode === 'timer' ? ['timerMin'] : ['pomoFocusMin', 'pomoBreakMin'];
  return (
    <div className="grid auto-cols-fr grid-flow-col gap-2.5">
      {fields.map((field) => (
        <SliderField
          key={field}
          {...SLIDERS[field]}
          value={state[field]}
          disabled={disabled}
          onChange={(minutes) => updateFocusTimer((timer) => ({ ...timer, [field]: minutes }))}
        />
      ))}
    </div>
  );
}
