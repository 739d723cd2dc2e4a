import { isVocabDeck } from '#/data/decks/decks.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { type Pronunciation, splitPronunciation } from '../answers/pronunciation.ts';
import { saltedCoin } from './chance.ts';

export type StudyDirection = 'front-back' | 'back-front' | 'mixed';

/** How one run asks its cards. */
export interface Asking {
  direction: StudyDirection;
  frontLabel?: string;
  backLabel?: string;
  vocab?: boolean;
  /** By id, for a run over several decks: each card has the labels and the kind of its own deck. */
  decks?: ReadonlyMap<string, Deck>;
  /** Decides which cards are reversed when the direction is "mixed"; from `studyRunSalt`. */
  salt: string;
}

/** Prompt and answer come without their transcription. */
export interface CardSides {
  prompt: string;
  answer: string;
  promptLabel: string;
  answerLabel: string;
  /** The transcription of the answer or, when it has none, of the prompt. */
  pron?: Pronunciation;
}

export function resolveCardSides(card: Flashcard, asking: Asking): CardSides {
  const { decks } = asking;
  const { frontLabel, backLabel } = decks?.get(card.deckId) ?? asking;
  const front = { text: splitPronunciation(card.front), label: frontLabel?.trim() || 'Frage' };
  const back = { text: splitPronunciation(card.back), label: backLabel?.trim() || 'Antwort' };
  const isReversed = cardDirection(card, asking) === 'back-front';
  const [prompt, answer] = isReversed ? [back, front] : [front, back];
  return {
    prompt: prompt.text.word,
    answer: answer.text.word,
    promptLabel: prompt.label,
    answerLabel: answer.label,
    pron: [answer.text, prompt.text].find(({ ipa }) => ipa),
  };
}

/** Whether one of several listed answers is enough, because they are synonyms. */
export function isVocabCard(card: Flashcard, { decks, vocab = false }: Asking): boolean {
  const deck = decks?.get(card.deckId);
  return deck ? isVocabDeck(deck) : vocab;
}

/** Asks every card in the direction in which this one is asked. */
export function askingLike(card: Flashcard, asking: Asking): Asking {
  return { ...asking, direction: cardDirection(card, asking) };
}

function cardDirection(card: Flashcard, { direction, salt }: Asking): StudyDirection {
  if (direction !== 'mixed') return direction;
  return saltedCoin(card.id, salt) ? 'back-front' : 'front-back';
}
