/*
 * Turns loose entries into lesson changes, focus sessions, deck folders, decks, card topics and
 * flashcards. Each reader narrows its entry with `checkedFields`, which leaves out every field of
 * the wrong type, gives up if a required field or parent is absent, and then sets the surviving
 * fields beside ids resolved through `places`. Parents are looked up in `places.ids`, so lessons,
 * grades, folders, decks and topics have to be entered there before the records that name them.
 * Nothing here enters an id itself; that is left to the caller.
 */
import { now } from '#/data/base/clock.ts';
import type { Fields } from '#/data/base/isRecord.ts';
import type {
  CardTopic,
  Deck,
  DeckFolder,
  Flashcard,
  FocusSession,
  LessonChange,
} from '#/data/model/records.ts';
import { FOCUS_MODES } from '#/data/study/focusModes.ts';
import { type BackupPlaces, placeKey, readId, readYearId, subjectOf } from './recordReaders.ts';
import {
  type Check,
  checkedFields,
  isFlag,
  isNumber,
  isOneOf,
  isText,
  validTime,
} from './valueReaders.ts';

/**
 * Readers for the lists that older backup files lack. They return null for an entry that makes no
 * record, also when it belongs to a record that the file does not contain.
 */

const DEFAULT_DECK_COLOR = '#6366f1';
/**
 * Compared without conversion: a box stored as the text "3" fails the check, and the card starts
 * again in box 1.
 */
const BOXES = [1, 2, 3, 4, 5];

/**
 * A finite number can still lie outside the range of `Date`, so both tests are needed.
 */
const isTime: Check = (value) => isNumber(value) && validTime(value) !== undefined;
/**
 * Only the test trims; the name is handed on with its blanks.
 */
const isName: Check = (value) => isText(value) && value.trim() !== '';
const isCount: Check = (value) => isNumber(value) && value >= 0;

export function readBackupLessonChange(entry: Fields, places: BackupPlaces): LessonChange | null {
  const lessonId = places.ids.get(placeKey('lessons', entry.lessonId));
  const { date, kind, ...fields } = checkedFields<Omit<LessonChange, Link>>(entry, {
    date: isTime,
    kind: isOneOf('entfall', 'vertretung', 'raum', 'verlegung'),
    source: isText,
    teacher: isText,
    room: isText,
    start: isText,
    end: isText,
    note: isText,
    createdAt: isTime,
  });
  // Compared with undefined, because 0 is a valid time.
  if (!lessonId || date === undefined || !kind) return null;
  const subject = subjectOf(entry, places);
  const schoolYearId = readYearId(entry, places, subject);
  return {
    ...fields,
    id: readId(entry, places),
    lessonId,
    date,
    kind,
    ...idOf(subject),
    schoolYearId,
  };
}

export function readBackupFocusSession(entry: Fields, places: BackupPlaces): FocusSession | null {
  const { focusedMs, startedAt, endedAt, mode } = checkedFields<Omit<FocusSession, Link>>(entry, {
    mode: isOneOf(...FOCUS_MODES),
    focusedMs: isCount,
    startedAt: isTime,
    endedAt: isTime,
  });
  // A session of 0 ms passes; only a missing or negative duration, or a missing start, rejects it.
  if (focusedMs === undefined || startedAt === undefined) return null;
  const subject = subjectOf(entry, places);
  const gradeId = places.ids.get(placeKey('grades', entry.gradeId));
  // A missing end is derived: a start of 1,000,000 and 60,000 ms of focus give 1,060,000.
  return {
    id: readId(entry, places),
    ...idOf(subject),
    ...(gradeId && { gradeId }),
    mode: mode ?? 'timer',
    focusedMs,
    startedAt,
    endedAt: endedAt ?? startedAt + focusedMs,
    schoolYearId: readYearId(entry, places, subject),
  };
}

export function readBackupDeckFolder(entry: Fields, places: BackupPlaces): DeckFolder | null {
  const { name, ...fields } = checkedFields<Omit<DeckFolder, Link>>(entry, {
    name: isName,
    color: isText,
    position: isNumber,
    createdAt: isTime,
  });
  // The default comes first so that a valid `createdAt` from the file replaces it. This works
  // because `checkedFields` omits a failed field instead of setting it to undefined.
  return name ? { createdAt: now(), ...fields, id: readId(entry, places), name } : null;
}

export function readBackupDeck(entry: Fields, places: BackupPlaces): Deck | null {
  const { name, ...fields } = checkedFields<Omit<Deck, Link>>(entry, {
    name: isName,
    description: isText,
    color: isText,
    icon: isText,
    frontLabel: isText,
    backLabel: isText,
    vocab: isFlag,
    position: isNumber,
    createdAt: isTime,
  });
  if (!name) return null;
  // An unknown folder does not cost the deck; it is only stored without one.
  const folderId = places.ids.get(placeKey('deckFolders', entry.folderId));
  return {
    color: DEFAULT_DECK_COLOR,
    createdAt: now(),
    ...fields,
    id: readId(entry, places),
    name,
    ...idOf(subjectOf(entry, places)),
    ...(folderId && { folderId }),
  };
}

export function readBackupCardTopic(entry: Fields, places: BackupPlaces): CardTopic | null {
  const deckId = places.ids.get(placeKey('decks', entry.deckId));
  const { name, ...fields } = checkedFields<Omit<CardTopic, Link>>(entry, {
    name: isName,
    position: isNumber,
    createdAt: isTime,
  });
  // Unlike a deck's folder, the topic's deck is required.
  if (!deckId || !name) return null;
  return { createdAt: now(), ...fields, id: readId(entry, places), deckId, name };
}

export function readBackupFlashcard(entry: Fields, places: BackupPlaces): Flashcard | null {
  const deckId = places.ids.get(placeKey('decks', entry.deckId));
  const { front, back, ...fields } = checkedFields<Omit<Flashcard, Link>>(entry, {
    front: isText,
    back: isText,
    note: isText,
    box: isOneOf(...BOXES),
    correctCount: isCount,
    wrongCount: isCount,
    reviewedAt: isTime,
    createdAt: isTime,
  });
  // An empty side is allowed, so only undefined counts as missing.
  if (!deckId || front === undefined || back === undefined) return null;
  // A card whose topic is unknown stays in its deck without a topic.
  const topicId = places.ids.get(placeKey('cardTopics', entry.topicId));
  const defaults = { box: 1, correctCount: 0, wrongCount: 0, createdAt: now() };
  const id = readId(entry, places);
  return { ...defaults, ...fields, id, deckId, ...(topicId && { topicId }), front, back };
}

/** The fields that name other records, and `updatedAt`, which the database sets again. */
type Link =
  | 'id'
  | 'updatedAt'
  | 'lessonId'
  | 'subjectId'
  | 'gradeId'
  | 'schoolYearId'
  | 'folderId'
  | 'deckId'
  | 'topicId';

/**
 * Gives an empty object instead of an undefined `subjectId`, so that spreading it adds no key.
 */
function idOf(subject: { id: string } | undefined): { subjectId?: string } {
  return subject ? { subjectId: subject.id } : {};
}
