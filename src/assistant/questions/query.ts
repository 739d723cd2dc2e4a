// biome-ignore format: one line each for questions, orders and conversation
export const ASSISTANT_INTENTS = [
  'day', 'homework', 'tasks', 'termine', 'tests', 'grades', 'find', 'holidays', 'friends', 'subject', 'decks', 'study', 'absences',
  'learn', 'open', 'create_task', 'create_test', 'create_deck', 'edit', 'edit_subject', 'delete', 'undo',
  'ask', 'help', 'chat', 'solve', 'unknown',
] as const;

/** Recognised only by the rules on the device; the AI does not know these intents. */
type DeviceIntent = 'school_day' | 'lesson_now' | 'needed_grade' | 'cancelled';

export type AssistantIntent = (typeof ASSISTANT_INTENTS)[number] | DeviceIntent;

export interface AskOption {
  label: string;
  /** The complete message that a tap on the option sends. */
  text: string;
}

/**
 * One step of a message: a question, an order or conversation. Every field is present; an intent
 * ignores the fields that it does not need.
 */
export interface AssistantQuery {
  intent: AssistantIntent;
  /** Exact names of the pupil's subjects. */
  subjects: string[];
  /**
   * YYYY-MM-DD or empty, both days included. "day", "school_day", "edit" and "delete" are about one
   * day if they have only `from`.
   */
  from: string;
  to: string;
  status: 'open' | 'done' | 'all';
  /** Search words; for "needed_grade", the mark that is wanted. */
  search: string;
  /** How many items to list; 0 means the usual number for the intent. */
  limit: number;
  /** The title of a new or renamed entry; also the name of a deck or a friend. */
  title: string;
  /** The day of a new or moved entry, YYYY-MM-DD or empty. */
  date: string;
  /** Only the weekday of `date` was named: "edit" takes the one near the entry's old day. */
  isAnyWeek: boolean;
  /** The entry moves to an earlier day: "schon am Donnerstag". */
  isEarlier: boolean;
  /** A task kind or grade kind. */
  kind: string;
  /** An id of `ASSISTANT_PAGES`. */
  page: string;
  /** Positions, from 1, among the items that the last answer showed. */
  refs: number[];
  /** A word of `COLOR_WORDS`, "bunt" or #rrggbb. */
  color: string;
  teacher: string;
  room: string;
  /** The words of the message or document that the step was read from. */
  quote: string;
  /** The question that "ask" puts to the pupil. */
  ask: string;
  options: AskOption[];
  /** Codes such as T2, the second open task. Each message numbers the entries anew. */
  targets: string[];
  /** Days by which "edit" moves its entries. */
  shift: number;
}

export const MAX_LIST_ITEMS = 20;

/** Pupils call any short test "Ex" or "Test". */
export const SHORT_TESTS = ['stegreif', 'sonstige'];

export const EMPTY_QUERY: AssistantQuery = {
  intent: 'unknown',
  subjects: [],
  from: '',
  to: '',
  status: 'open',
  search: '',
  limit: 0,
  title: '',
  date: '',
  isAnyWeek: false,
  isEarlier: false,
  kind: '',
  page: '',
  refs: [],
  color: '',
  teacher: '',
  room: '',
  quote: '',
  ask: '',
  options: [],
  targets: [],
  shift: 0,
};

/** These intents change data. The pupil's next message can correct such an order. */
export const MERGEABLE_INTENTS: AssistantIntent[] = [
  'create_task',
  'create_test',
  'create_deck',
  'edit',
  'edit_subject',
  'delete',
];

/** These intents are answered with proposals. */
export const ACTION_INTENTS: AssistantIntent[] = [...MERGEABLE_INTENTS, 'learn', 'open', 'undo'];

/** Queries with these intents name no day, subject or entry to which the next message can refer. */
export const NON_CONTEXT_INTENTS: AssistantIntent[] = ['chat', 'unknown', 'ask'];

export function queryOf(intent: AssistantIntent, fields?: Partial<AssistantQuery>): AssistantQuery {
  return { ...EMPTY_QUERY, ...fields, intent };
}

/** Whether the step needs a written reply instead of a look-up or a proposal. */
export function isConversation({ intent }: AssistantQuery): boolean {
  return intent === 'chat' || intent === 'unknown';
}
