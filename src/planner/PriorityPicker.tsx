import type { TaskPriority } from '#/data/records.ts';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';
import { PRIORITY_COLORS, PRIORITY_LABELS } from './entryColors.ts';

const OPTIONS = ([1, 2, 3] as const).map((value) => ({ value, label: PRIORITY_LABELS[value] }));

export interface PriorityPickerProps {
  value: TaskPriority;
  onChange: (priority: TaskPriority) => void;
}

export function PriorityPicker({ value, onChange }: PriorityPickerProps) {
  return (
    <SegmentedControl
      options={OPTIONS}
      value={value}
      onChange={onChange}
      thumbColor={PRIORITY_COLORS[value]}
    />
  );
}
