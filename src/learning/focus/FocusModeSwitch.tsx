import type { FocusMode } from '#/data/model/records.ts';
import { FOCUS_MODE_LABELS, FOCUS_MODES } from '#/data/study/focusModes.ts';
import { FOCUS_MODE_ICONS } from '#/shell/kit/focusModeIcons.ts';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { setFocusMode } from './focusTimer.ts';

const OPTIONS = FOCUS_MODES.map((value) => {
  const Icon = FOCUS_MODE_ICONS[value];
  const icon = <Icon key={value} className="max-[379px]:hidden" aria-hidden="true" />;
  return { value, label: FOCUS_MODE_LABELS[value], icon };
});

export function FocusModeSwitch({ mode }: { mode: FocusMode }) {
  return <SegmentedControl options={OPTIONS} value={mode} onChange={setFocusMode} />;
}
