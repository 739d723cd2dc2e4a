import { countOf } from '#/data/base/german.ts';
import {
  type AiCardsCallbacks,
  type AiCardsRequest,
  type GeneratedDeck,
  generateCardsWithAi,
} from '#/learning/generate/aiCardsService.ts';
import type { SchoolContext } from '#/learning/generate/schoolContext.ts';
import { type AiAccess, REFUSALS } from '../conversation/aiAccess.ts';
import type { ChatStore } from '../conversation/useChatStore.ts';

/** What the actions of proposals and attachments need. */
export interface ActionTools {
  /** The store as it is now, with its actions. */
  readData: () => ChatStore;
  requestAiAccess: () => Promise<AiAccess>;
  navigate: (path: string) => void;
  schoolContext?: SchoolContext;
}

export interface ActionResult {
  /** The task, grade or subject that was made or changed. */
  recordId?: string;
  undo?: () => Promise<void>;
  /** A button for a page, shown once the action is finished. */
  open?: { label: string; path: string };
  /** Shown in place of the usual text for a finished action. */
  note?: string;
}

export type OnProgress = (text: string) => void;

export async function requireAiAccess(tools: ActionTools, refusalText: string): Promise<void> {
  const access = await tools.requestAiAccess();
  if (access === 'refused') throw new Error(refusalText);
  if (access !== 'allowed') throw new Error(REFUSALS[access]);
}

/** Generates the cards with the AI, and reports their number while they are being written. */
export function generateDeck(
  request: Omit<AiCardsRequest, 'style' | 'schoolContext'>,
  { schoolContext }: ActionTools,
  onProgress: OnProgress,
  onStatus?: AiCardsCallbacks['onStatus'],
): Promise<GeneratedDeck> {
  let count = 0;
  function onCard() {
    count += 1;
    onProgress(`${countOf(count, 'Karte', 'Karten')} …`);
  }
  return generateCardsWithAi({ ...request, style: 'learn', schoolContext }, { onStatus, onCard });
}

/** Undo deletes the deck, because decks are not in the undo journal. */
export function newDeckResult(
  deckId: string,
  tools: ActionTools,
  note?: string,
  isComplete = true,
): ActionResult {
  return {
    note: isComplete
      ? note
      : `${note}, dann brach die KI ab. Öffne den Kasten, um mehr zu erstellen.`,
    undo: () => tools.readData().deleteDeck(deckId),
    open: { label: 'Kasten öffnen', path: `/karteikarten/${deckId}` },
  };
}
