import { useMemo } from 'react';
import { useEntryContext } from '../../quickEntry/useEntryContext.ts';
import {
  type ChipOption,
  type ChipOptionRequest,
  chipOptions,
  type PickerSlot,
} from './chipOptions.ts';

/** The choices for one part of an entry, such as its subject; none while no picker is open. */
export function useChipOptions(
  slot: PickerSlot | null,
  { mode, subjectId, firstDay, system, config }: ChipOptionRequest,
): ChipOption[] {
  const context = useEntryContext();
  return useMemo(
    () =>
      slot ? chipOptions(slot, { ...context, mode, subjectId, firstDay, system, config }) : [],
    [slot, context, mode, subjectId, firstDay, system, config],
  );
}
