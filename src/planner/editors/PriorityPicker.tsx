import type { TaskPriority } from '#/data/model/records.ts';
import { PRIORITY_COLORS, PRIORITY_LABELS } from '#/shell/entry/entryColors.ts';
import { SegmentedControl } from '#/shell/kit/SegmentedControl.tsx';

const OPTIONS = ([1, 2, 3] as const).map((value) => ({ value, label: PRIORITY_LABELS[value] }));

interface PriorityPickerProps {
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
