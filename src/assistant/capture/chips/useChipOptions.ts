import { useMemo } from 'react';
import {
  type ChipOption,
  type ChipOptionContext,
  type ChipOptionRequest,
  chipOptions,
  type PickerSlot,
} from './chipOptions.ts';

/** The choices for one part of an entry, such as its subject; none while no picker is open. */
export function useChipOptions(
  slot: PickerSlot | null,
  context: Omit<ChipOptionContext, keyof ChipOptionRequest>,
  { mode, subjectId, firstDay }: ChipOptionRequest,
): ChipOption[] {
  return useMemo(
    () => (slot ? chipOptions(slot, { ...context, mode, subjectId, firstDay }) : []),
    [slot, context, mode, subjectId, firstDay],
  );
}
