import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import {
  type ChipContext,
  type ChipLabel,
  type ChipSlot,
  chipLabelForSlot,
  type QuickCaptureChip,
} from '../chips/captureChips.ts';
import type { PickerSlot } from '../chips/chipOptions.ts';

type SuggestedSlot = ChipSlot & PickerSlot;

interface Suggestion extends ChipLabel {
  slot: SuggestedSlot;
}

const SUGGESTED_SLOTS: Record<QuickEntryDraft['kind'], SuggestedSlot[]> = {
  grade: ['subject', 'gradeKind', 'value', 'date'],
  task: ['subject', 'date'],
  absence: ['absenceKind', 'absenceStatus', 'date'],
};

/** Null for a task without a title: the line can still become any kind of entry. */
export function kindChipLabel({ kind, taskKind, missing }: QuickEntryDraft): string | null {
  if (kind === 'grade') return 'Note';
  if (kind === 'absence') return 'Fehlzeit';
  if (missing.includes('title')) return null;
  return taskKind === 'termin' ? 'Termin' : 'Aufgabe';
}

/**
 * One chip for each of the `SUGGESTED_SLOTS` that the pupil has not typed. It shows the
 * slot's value, such as the subject of the running lesson, or offers to pick one.
 */
export function suggestionChips(
  draft: QuickEntryDraft,
  chips: QuickCaptureChip[],
  context: ChipContext,
): Suggestion[] {
  const typed = chips.map(({ slot }) => (slot === 'endDate' ? 'date' : slot));
  return SUGGESTED_SLOTS[draft.kind]
    .filter((slot) => !typed.includes(slot))
    .map((slot) => {
      const known = chipLabelForSlot(slot, draft, context);
      return { slot, color: known?.color, label: suggestionLabel(slot, known?.label, draft) };
    });
}

function suggestionLabel(
  slot: SuggestedSlot,
  known: string | undefined,
  draft: QuickEntryDraft,
): string {
  switch (slot) {
    case 'subject':
      if (known) return draft.subjectFromContext ? `${known} (läuft gerade)` : known;
      return draft.missing.includes('subject') ? 'Fach?' : '+ Fach';
    case 'gradeKind':
      return known ?? '+ Art';
    case 'value':
      return known ?? 'Note?';
    case 'absenceKind':
      return known ?? 'Krank';
    case 'absenceStatus':
      return known ?? 'Offen';
    case 'date': {
      if (draft.kind !== 'absence') return known ?? '+ Datum';
      const first = known ?? 'heute';
      const hasEnd = draft.endDateTokenRange && draft.endDate !== draft.date;
      return hasEnd ? `${first} – ${draft.endDateLabel}` : first;
    }
  }
}
