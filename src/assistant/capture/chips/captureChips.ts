import { ABSENCE_STATUS_LABELS, absenceKindLabel } from '#/data/model/schoolConstants.ts';
import { gradeKindLabel } from '#/grades/rules/gradeKinds.ts';
import { splitWords } from '../../language/words.ts';
import {
  applyDraftOverrides,
  type DraftOverrides,
  type QuickEntryDraft,
  type TokenRange,
} from '../../quickEntry/draft.ts';
import { parseQuickEntry, type QuickEntryContext } from '../../quickEntry/parseQuickEntry.ts';

/** The order in which a new chip is tried. */
const CHIP_SLOT_ORDER = [
  'subject',
  'gradeKind',
  'value',
  'date',
  'endDate',
  'absenceKind',
  'absenceStatus',
  'taskKind',
] as const;

export type ChipSlot = (typeof CHIP_SLOT_ORDER)[number];

export interface ChipLabel {
  label: string;
  /** Only subjects have one. */
  color?: string;
}

export interface QuickCaptureChip extends ChipLabel {
  slot: ChipSlot;
  /** The words that the chip replaced, as typed. */
  raw: string;
}

/** The chips, followed by what still stands in the text field. */
export interface CaptureInput {
  chips: QuickCaptureChip[];
  pending: string;
}

export interface ChipContext extends Omit<QuickEntryContext, 'text'> {
  overrides?: DraftOverrides;
}

export interface ChipExtraction {
  chip: QuickCaptureChip;
  /** The text without the chip's words and their blank, and the place where they stood. */
  pending: string;
  caret: number;
  /** The position behind that blank in the old text. */
  after: number;
}

export function joinCaptureText(chips: QuickCaptureChip[], pending: string): string {
  if (chips.length === 0) return pending;
  const raws = chips.map(({ raw }) => raw);
  return (pending.trim() ? [...raws, pending] : raws).join(' ');
}

/** Never borrows the running lesson's subject: a chip must not change when the bell rings. */
export function parseCaptureInput(
  chips: QuickCaptureChip[],
  pending: string,
  context: ChipContext,
): QuickEntryDraft {
  const text = joinCaptureText(chips, pending);
  const draft = parseQuickEntry({ ...context, text, activeSubjectId: null });
  return context.overrides ? applyDraftOverrides(draft, context.overrides, context.now) : draft;
}

/** Null when the draft has no value for the slot. */
export function chipLabelForSlot(
  slot: ChipSlot,
  draft: QuickEntryDraft,
  { subjects, config }: Pick<ChipContext, 'subjects' | 'config'>,
): ChipLabel | null {
  const plain = (label: string | undefined) => (label ? { label } : null);
  switch (slot) {
    case 'subject': {
      const subject = subjects.find(({ id }) => id === draft.subjectId);
      return subject ? { label: subject.name, color: subject.color } : null;
    }
    case 'gradeKind':
      return plain(draft.gradeKind && gradeKindLabel(draft.gradeKind, config));
    case 'value':
      return draft.value === undefined ? null : plain(`${draft.value}${draft.tendency ?? ''}`);
    case 'date':
      return plain(draft.dateLabel);
    case 'endDate': {
      const start =
        draft.dateLabel && draft.date !== draft.endDate ? `${draft.dateLabel} –` : 'bis';
      return plain(draft.endDateLabel && `${start} ${draft.endDateLabel}`);
    }
    case 'absenceKind':
      return plain(draft.absenceKind && absenceKindLabel(draft.absenceKind));
    case 'absenceStatus':
      return plain(draft.absenceStatus && ABSENCE_STATUS_LABELS[draft.absenceStatus]);
    case 'taskKind':
      return draft.taskKind === 'termin' ? plain('Termin') : null;
  }
}

/** The chip of the words before the blank that was just typed. */
export function extractChip(
  chips: QuickCaptureChip[],
  pending: string,
  caret: number,
  context: ChipContext,
): ChipExtraction | null {
  if (!/\s/.test(pending[caret - 1] ?? '')) return null;
  return possibleExtractions(chips, pending, context).find(({ after }) => after === caret) ?? null;
}

/** For pasted text: every chip whose words are followed by a blank, from left to right. */
export function extractAllChips(
  chips: QuickCaptureChip[],
  pending: string,
  context: ChipContext,
): CaptureInput {
  const [first] = possibleExtractions(chips, pending, context).sort((a, b) => a.after - b.after);
  // Ends because every round fills a slot.
  return first
    ? extractAllChips([...chips, first.chip], first.pending, context)
    : { chips, pending };
}

/** Turns the last chip back into text; null without chips. */
export function popLastChip(
  chips: QuickCaptureChip[],
  pending: string,
): (CaptureInput & { caret: number }) | null {
  const last = chips.at(-1);
  if (!last) return null;
  const gap = /^\S/.test(pending) ? ' ' : '';
  return { chips: chips.slice(0, -1), pending: last.raw + gap + pending, caret: last.raw.length };
}

/** Refreshes the labels; a chip that no longer parses becomes text. An unchanged list is returned as it is. */
export function revalidateChips(
  chips: QuickCaptureChip[],
  pending: string,
  context: ChipContext,
): CaptureInput {
  if (chips.length === 0) return { chips, pending };

  const draft = parseCaptureInput(chips, pending, context);
  const kept: QuickCaptureChip[] = [];
  const dropped: string[] = [];
  for (const chip of chips) {
    const fresh =
      tokenRangeForSlot(chip.slot, draft) && chipLabelForSlot(chip.slot, draft, context);
    if (!fresh) dropped.push(chip.raw);
    else if (fresh.label === chip.label && fresh.color === chip.color) kept.push(chip);
    else kept.push({ ...chip, ...fresh });
  }

  if (dropped.length > 0) return { chips: kept, pending: [...dropped, pending].join(' ') };
  return { chips: kept.every((chip, index) => chip === chips[index]) ? chips : kept, pending };
}

/** The chips that could be cut from the text field now, in the order of their slots. */
function possibleExtractions(
  chips: QuickCaptureChip[],
  pending: string,
  context: ChipContext,
): ChipExtraction[] {
  // A field that the pupil removed forms a chip again when it is typed anew.
  const overrides = context.overrides && dropNullOverrides(context.overrides);
  const draft = parseCaptureInput(chips, pending, { ...context, overrides });
  // The parser counts the words of the joined line, in which the chips come first.
  const chipWords = splitWords(joinCaptureText(chips, '')).length;
  const words = [...pending.matchAll(/\S+/g)];

  return CHIP_SLOT_ORDER.flatMap((slot) => {
    const range = tokenRangeForSlot(slot, draft);
    const label = chipLabelForSlot(slot, draft, context);
    if (!range || !label || range.start < chipWords) return [];
    if (chips.some((chip) => chip.slot === slot)) return [];

    const start = words[range.start - chipWords].index;
    const lastWord = words[range.end - 1 - chipWords];
    const end = lastWord.index + lastWord[0].length;
    if (end === pending.length) return [];
    return {
      chip: { slot, raw: pending.slice(start, end), ...label },
      pending: pending.slice(0, start) + pending.slice(end + 1),
      caret: start,
      after: end + 1,
    };
  });
}

function tokenRangeForSlot(slot: ChipSlot, draft: QuickEntryDraft): TokenRange | undefined {
  return draft[`${slot}TokenRange`];
}

function dropNullOverrides(overrides: DraftOverrides): DraftOverrides {
  return Object.fromEntries(Object.entries(overrides).filter(([, value]) => value !== null));
}
