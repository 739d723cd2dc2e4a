import type { DeckFile, DeckFileCard } from '#/data/decks/deckFile.ts';
import { isVocabDeck } from '#/data/decks/decks.ts';
import type { Deck } from '#/data/model/records.ts';
import type { AiCardsMode, AiCardsStyle } from './aiCardsService.ts';
import { buildFollowUpQuestions, type FollowUpAnswers } from './followUps.ts';

export type WizardStep =
  | { name: 'start' }
  | { name: 'capture' }
  | { name: 'generating'; cards: DeckFileCard[]; isDone: boolean }
  | { name: 'questions'; deck: DeckFile; index: number; answers: FollowUpAnswers }
  | {
      name: 'result';
      deck: DeckFile;
      /** What the AI says after it has changed the cards. */
      message?: string;
      /** The last question, if the AI failed to carry out the answers. */
      question?: WizardStep;
    };

export type StepNamed<Name extends WizardStep['name']> = Extract<WizardStep, { name: Name }>;

/** What the pupil enters; it is kept when the wizard changes its step. */
export interface WizardForm {
  mode: AiCardsMode;
  style: AiCardsStyle;
  text: string;
  targetKind: 'new' | 'existing';
  targetDeckId: string;
  deckName: string;
}

export function openingForm(targetDeck: Deck | undefined, decks: Deck[]): WizardForm {
  return {
    mode: targetDeck && !isVocabDeck(targetDeck) ? 'cards' : 'vocab',
    style: 'learn',
    text: '',
    targetKind: targetDeck ? 'existing' : 'new',
    targetDeckId: targetDeck?.id ?? decks[0]?.id ?? '',
    deckName: '',
  };
}

export function stepAfterGeneration(deck: DeckFile): WizardStep {
  if (buildFollowUpQuestions(deck).length === 0) return { name: 'result', deck };
  return { name: 'questions', deck, index: 0, answers: new Map() };
}

/** Where the back button leads; null where there is none. */
export function stepBefore(step: WizardStep, hasTargetDeck: boolean): WizardStep | null {
  if (step.name === 'capture' && !hasTargetDeck) return { name: 'start' };
  if (step.name === 'result' && step.question) return step.question;
  if (step.name === 'questions' && step.index > 0) return { ...step, index: step.index - 1 };
  return null;
}

export function wizardTitle(step: WizardStep, mode: AiCardsMode): string {
  switch (step.name) {
    case 'start':
      return 'Karten mit KI';
    case 'questions':
      return 'Rückfrage';
    case 'result':
      return 'Ergebnis';
    case 'capture':
    case 'generating':
      return mode === 'vocab' ? 'Vokabeln scannen' : 'Lernstoff → Karten';
  }
}
