import { useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import type { DeckFile } from '#/data/decks/deckFile.ts';
import { usableCards } from '#/data/decks/deckPayload.ts';
import type { Deck } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { CheckConsent } from '#/shell/consent/useAiConsent.tsx';
import { haptics } from '#/shell/touch/haptics.ts';
import { type AiCardsEditRequest, editCardsWithAi, generateCardsWithAi } from './aiCardsService.ts';
import { applyFollowUpAnswers, type FollowUpAnswers, keepTopicsByFront } from './followUps.ts';
import type { ScanZone } from './scanZones.ts';
import { type CaptureItem, useCaptureItems } from './useCaptureItems.ts';
import { useSchoolContext } from './useSchoolContext.ts';
import {
  openingForm,
  stepAfterGeneration,
  type WizardForm,
  type WizardStep,
} from './wizardSteps.ts';

/** How long the full progress bar stays before the next step. */
const DONE_PAUSE_MS = 450;

type Work = 'crop' | 'generate' | 'rework' | 'save';

export type CardWizard = ReturnType<typeof useAiCardWizard>;

/** The state of one run of the wizard, and its requests, which run one at a time. */
export function useAiCardWizard(intoDeckId: string | undefined, checkConsent: CheckConsent) {
  const decks = useAppStore((state) => state.decks);
  const targetDeck = decks.find(({ id }) => id === intoDeckId);
  const [form, setForm] = useState(() => openingForm(targetDeck, decks));
  const [step, setStep] = useState<WizardStep>(
    targetDeck ? { name: 'capture' } : { name: 'start' },
  );
  const { work, error, setError, run } = useWork();
  /** The fronts that came before the AI's answer broke off; empty if it is complete. */
  const [known, setKnown] = useState<string[]>([]);
  const captured = useCaptureItems();
  const schoolContext = useSchoolContext();
  const change = (patch: Partial<WizardForm>) => setForm((last) => ({ ...last, ...patch }));

  /** Makes the cards, or those that `unfinished` lacks. */
  async function generate(unfinished?: DeckFile): Promise<WizardStep> {
    let cards = unfinished?.cards ?? [];
    setStep({ name: 'generating', cards, isDone: false });
    const files = captured.items.map(({ file }) => file);
    const { mode, style, text } = form;
    const before = unfinished ? known : [];
    const { deck, isComplete } = await generateCardsWithAi(
      { mode, style, text, known: before, files, schoolContext },
      {
        onCard(card) {
          cards = [...cards, card];
          setStep({ name: 'generating', cards, isDone: false });
          haptics.light();
        },
      },
    );
    setKnown(isComplete ? [] : [...before, ...deck.cards.map(({ front }) => front)]);
    if (!unfinished || form.deckName === unfinished.name) change({ deckName: deck.name });
    setStep({ name: 'generating', cards, isDone: true });
    await new Promise((resolve) => setTimeout(resolve, DONE_PAUSE_MS));
    return stepAfterGeneration(unfinished ? joinedDeck(unfinished, deck) : deck);
  }

  return {
    decks,
    targetDeck,
    form,
    change,
    step,
    setStep,
    captured,
    work,
    busy: work !== null,
    error,
    clearError: () => setError(null),
    isUnfinished: known.length > 0,

    applyScanZones: (item: CaptureItem, zones: ScanZone[]) =>
      run(
        'crop',
        () => captured.applyScanZones(item, zones),
        () => 'Der Bereich konnte nicht zugeschnitten werden – das ganze Foto wird gescannt.',
      ),

    async startGeneration(): Promise<void> {
      const isDone = await run('generate', async () => {
        if (await checkConsent()) setStep(await generate());
      });
      if (!isDone) setStep({ name: 'capture' });
    },

    async continueGeneration(deck: DeckFile): Promise<void> {
      const isDone = await run('generate', async () => setStep(await generate(deck)));
      if (!isDone) setStep({ name: 'result', deck });
    },

    async finishFollowUps(pending: DeckFile, answers: FollowUpAnswers): Promise<void> {
      const { deck, wishes, extras } = applyFollowUpAnswers(pending, answers);
      let result: WizardStep = { name: 'result', deck };
      setError(null);
      if (wishes.length > 0) {
        const isDone = await run(
          'rework',
          async () => {
            result = await reworked(deck, { wish: wishes.join('\n'), extras });
          },
          (message = 'Die KI konnte deine Wünsche nicht umsetzen.') =>
            `${message} Deine anderen Antworten sind übernommen.`,
        );
        const index = answers.size - 1;
        const question: WizardStep = { name: 'questions', deck: pending, index, answers };
        if (!isDone) result = { name: 'result', deck, question };
      }
      setStep(result);
    },

    /** Resolves to whether the request succeeded. */
    editResultWithAi(deck: DeckFile, wish: string): Promise<boolean> {
      setStep({ name: 'result', deck });
      return run(
        'rework',
        async () => setStep(await reworked(deck, { wish })),
        (message = 'Die KI konnte die Karten nicht ändern.') => message,
      );
    },

    saveWizardResult: (result: DeckFile, onSaved: (deck: Deck) => void) =>
      run(
        'save',
        async () => {
          const cards = usableCards(result.cards);
          if (cards.length > 0) onSaved(await importResult({ ...result, cards }, form));
        },
        (message = 'Speichern fehlgeschlagen.') => message,
      ),
  };
}

function useWork() {
  const [work, setWork] = useState<Work | null>(null);
  const [error, setError] = useState<string | null>(null);

  /** Resolves to whether the task succeeded. */
  async function run(
    kind: Work,
    task: () => Promise<void>,
    errorText = (message = 'Etwas ist schiefgelaufen.') => message,
  ): Promise<boolean> {
    setWork(kind);
    setError(null);
    try {
      await task();
      return true;
    } catch (cause) {
      setError(errorText(messageOf(cause)));
      return false;
    } finally {
      setWork(null);
    }
  }

  return { work, error, setError, run };
}

function messageOf(cause: unknown): string | undefined {
  return backendFailureText(cause, '') || undefined;
}

/** The name and the labels come from `rest`, because an answer that breaks off lacks them. */
function joinedDeck(first: DeckFile, rest: DeckFile): DeckFile {
  return {
    ...rest,
    topics: [...(first.topics ?? []), ...(rest.topics ?? [])],
    cards: [...first.cards, ...rest.cards],
  };
}

async function reworked(
  deck: DeckFile,
  request: Pick<AiCardsEditRequest, 'wish' | 'extras'>,
): Promise<WizardStep> {
  const { cards, frontLabel, backLabel } = deck;
  const answer = await editCardsWithAi({ ...request, cards, frontLabel, backLabel });
  return {
    name: 'result',
    deck: { ...deck, cards: keepTopicsByFront(cards, answer.cards) },
    message: answer.message || undefined,
  };
}

function importResult(file: DeckFile, form: WizardForm): Promise<Deck> {
  const { importDeck } = useAppStore.getState();
  if (form.targetKind === 'existing') return importDeck(file, { intoDeckId: form.targetDeckId });
  const name = form.deckName.trim() || file.name;
  return importDeck({ ...file, name, vocab: form.mode === 'vocab' });
}
