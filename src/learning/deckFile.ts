/** An offered set of cards that the pupil accepts or rejects as a whole. */
export interface DeckGroup {
  id: string;
  kind: 'box' | 'cut' | 'derived';
  /** May be empty. */
  title: string;
  cards: { front: string; back: string }[];
}

export interface DeckFileCard {
  front: string;
  back: string;
  note?: string;
  /** The name of a topic. */
  topic?: string;
}

/** A deck as it leaves the app and enters it: without boxes, counters and review times. */
export interface DeckFile {
  version: 1;
  kind: 'merkheft-deck';
  name: string;
  description?: string;
  authorName?: string;
  /** Comes from outside: check it before it reaches a style. */
  color?: string;
  /** Name in the icon registry. */
  icon?: string;
  /** Captions of the two card sides. */
  frontLabel?: string;
  backLabel?: string;
  vocab?: true;
  /** Topic names in their order. */
  topics?: string[];
  cards: DeckFileCard[];
  groups?: DeckGroup[];
}
