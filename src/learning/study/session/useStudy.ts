import { useSyncExternalStore } from 'react';
import { create } from 'zustand';
import type { Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { StudyStart } from '../options/studyOptions.ts';

export interface StudyRequest {
  deckName: string;
  cards: Flashcard[];
  frontLabel?: string;
  backLabel?: string;
  vocab?: boolean;
  /** From `deckStyleColor`; the theme's colour without it. */
  color?: string;
  /** Without it, the session opens on the mode picker. */
  start?: StudyStart;
}

interface OpenStudy {
  request: StudyRequest | null;
  /** All cards as they were when the session opened. */
  heldCards: Flashcard[] | null;
}

const CLOSED: OpenStudy = { request: null, heldCards: null };

export const useOpenStudy = create<OpenStudy>(() => CLOSED);

/** Opens the study session over any page of the planner. */
export function startStudy(request: StudyRequest): void {
  if (request.cards.length === 0) return;
  useOpenStudy.setState({ request, heldCards: useAppStore.getState().flashcards });
}

export function endStudy(): void {
  useOpenStudy.setState(CLOSED);
}

/** The pupil's cards for a page. Answers in a study session change them only once it has ended. */
export function useFlashcards(): Flashcard[] {
  return useSyncExternalStore(
    subscribeToCards,
    () => useOpenStudy.getState().heldCards ?? useAppStore.getState().flashcards,
  );
}

function subscribeToCards(notify: () => void): () => void {
  const endings = [useAppStore.subscribe(notify), useOpenStudy.subscribe(notify)];
  return () => {
    for (const end of endings) end();
  };
}
