import * as v from 'valibot';

const CAPTURE_ACTION_IDS = [
  'grade',
  'task',
  'term',
  'subject',
  'absence',
  'scribble',
  'photo',
] as const;

export type CaptureActionId = (typeof CAPTURE_ACTION_IDS)[number];

const DEFAULT_PINNED_CAPTURE_ACTIONS: CaptureActionId[] = [
  'grade',
  'task',
  'term',
  'absence',
  'photo',
  'scribble',
];

export const MORE_ACTION_IDS: CaptureActionId[] = ['photo', 'scribble', 'term', 'absence'];

const StoredList = v.pipe(v.string(), v.parseJson(), v.array(v.unknown()));
const ActionId = v.picklist(CAPTURE_ACTION_IDS);

/** The known ids of the stored list, each once; the defaults if the stored text is no list. */
export function parsePinnedCaptureActions(stored: string | null): CaptureActionId[] {
  const list = v.safeParse(StoredList, stored);
  if (!list.success) return [...DEFAULT_PINNED_CAPTURE_ACTIONS];
  return [...new Set(list.output.filter((id) => v.is(ActionId, id)))];
}
