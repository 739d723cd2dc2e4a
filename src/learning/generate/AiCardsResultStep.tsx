/*
 * Shows the deck the AI returned and lets the user correct cards, ask the AI for a rework, choose
 * a target and save. The wizard object holds the shared state: the current step with its deck, the
 * form, the running work and the error. A change to a card goes back as a new result step, so a
 * later save, rework or continuation works on the corrected deck. Just the text of the rework wish
 * is kept locally. Saving hands the stored deck to onSaved together with the choice whether to
 * study at once.
 */
import { Check, Play, RotateCcw, SendHorizontal } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import type { Deck } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { Select } from '#/shell/kit/Select.tsx';
import { ResultCards } from './ResultCards.tsx';
import type { CardWizard } from './useAiCardWizard.ts';
import type { StepNamed, WizardForm } from './wizardSteps.ts';

const TARGET_KINDS: SegmentOption<WizardForm['targetKind']>[] = [
  { value: 'new', label: 'Neuer Kasten' },
  { value: 'existing', label: 'Bestehender' },
];

interface AiCardsResultStepProps {
  wizard: CardWizard;
  step: StepNamed<'result'>;
  /**
   * Runs from the callback given to saveWizardResult, with the deck that callback receives;
   * wantsToStudy tells which of the two save buttons was pressed.
   */
  onSaved: (deck: Deck, wantsToStudy: boolean) => void;
}

export function AiCardsResultStep({ wizard, step, onSaved }: AiCardsResultStepProps) {
  const { deck } = step;
  const { form, busy, error } = wizard;
  // Kept apart from busy so that the main button can show its own progress during a save, yet is
  // disabled while other work runs.
  const isSaving = wizard.work === 'save';
  // A new deck counts as a target even without a name, but an existing one must have been picked:
  // targetKind 'existing' with no id chosen keeps both save buttons disabled.
  const hasTarget = form.targetKind === 'new' || form.targetDeckId !== '';
  const canSave = deck.cards.length > 0 && hasTarget;
  // Returns a click handler instead of saving directly, so save(true) in the markup below starts
  // nothing during rendering. The flag stays in the closure until the saved deck arrives.
  const save = (wantsToStudy: boolean) => () =>
    wizard.saveWizardResult(deck, (saved) => onSaved(saved, wantsToStudy));

  // Goes back to the capture step. The new step object carries no deck, and the error is cleared
  // first so that it does not follow the user there.
  function scanAgain() {
    wizard.clearError();
    wizard.setStep({ name: 'capture' });
  }

  // An edited card list replaces the deck inside a copy of the step: question is reset, while the
  // other fields, such as message, stay. continueGeneration receives the deck as it stands now,
  // including edits and removals.
  return (
    <>
      <div className="-mb-2">
        <h3 className="head text-xl">{countOf(deck.cards.length, 'Karte', 'Karten')} erkannt</h3>
        <p className="small mt-1">
          {deck.frontLabel && deck.backLabel && `${deck.frontLabel} → ${deck.backLabel} · `}
          Tippe eine Karte an, um sie zu ändern.
        </p>
      </div>
      <ResultCards
        deck={deck}
        isLocked={busy}
        onChange={(cards) =>
          wizard.setStep({ ...step, deck: { ...deck, cards }, question: undefined })
        }
      />
      {wizard.isUnfinished && (
        <Notice kind="warning" title="Es können noch Karten fehlen">
          Die Antwort der KI ist mittendrin abgebrochen.
          <div className="mt-2.5">
            <Button size="sm" disabled={busy} onClick={() => wizard.continueGeneration(deck)}>
              Restliche Karten holen
            </Button>
          </div>
        </Notice>
      )}
      <ReworkField wizard={wizard} step={step} />
      <TargetField wizard={wizard} />
      {error && <Notice>{error}</Notice>}
      <div className="grid grid-cols-(--two-columns) gap-2">
        <Button
          variant="primary"
          className="col-span-full"
          icon={<Play />}
          busy={isSaving}
          disabled={!canSave || (busy && !isSaving)}
          onClick={save(true)}
        >
          Speichern & lernen
        </Button>
        <Button icon={<Check />} disabled={!canSave || busy} onClick={save(false)}>
          Speichern
        </Button>
        <Button icon={<RotateCcw />} disabled={busy} onClick={scanAgain}>
          Neu scannen
        </Button>
      </div>
    </>
  );
}

/**
 * Sends one wish about the whole deck to the AI. The draft lives here because no other part of the
 * step needs it before it is sent.
 */
function ReworkField({ wizard, step }: Omit<AiCardsResultStepProps, 'onSaved'>) {
  const [wish, setWish] = useState('');

  // preventDefault keeps the browser from submitting the form and reloading the page. The check
  // then stops a submit during running work or with blanks alone; ' kürzer ' is sent as 'kürzer'.
  async function send(event: FormEvent) {
    event.preventDefault();
    if (wizard.busy || !wish.trim()) return;
    // The field is emptied only after a truthy result. Otherwise the wish stays, so the user can
    // send it again without retyping.
    if (await wizard.editResultWithAi(step.deck, wish.trim())) setWish('');
  }

  // A message in the step takes the place of the usual hint, and role="status" lets screen readers
  // announce it.
  const hint = step.message ? (
    <span className="good flex gap-1.5" role="status">
      <Check className="mt-0.5 size-4" aria-hidden="true" />
      {step.message}
    </span>
  ) : (
    'Für Änderungen an vielen Karten auf einmal. Nutzt etwas von deinem KI-Kontingent.'
  );

  return (
    <FormField label="Mit KI ändern" hint={hint}>
      <form className="flex gap-2" onSubmit={send}>
        <input
          className="input grow"
          enterKeyHint="send"
          placeholder="z. B. „Bei Verben immer ‚to‘ davor“"
          disabled={wizard.busy}
          value={wish}
          onChange={(event) => setWish(event.target.value)}
        />
        <Button
          type="submit"
          variant="soft"
          className="w-12"
          icon={<SendHorizontal />}
          aria-label="An die KI schicken"
          busy={wizard.work === 'rework'}
          disabled={!wish.trim() || wizard.work === 'save'}
        />
      </form>
    </FormField>
  );
}

/**
 * With a targetDeck in the wizard the destination is fixed and appears as plain text, without any
 * input.
 */
function TargetField({ wizard: { targetDeck, decks, form, change } }: { wizard: CardWizard }) {
  if (targetDeck) {
    return (
      <FormField label="Speichern in">
        <p className="well wrap-anywhere px-4 py-3">Kasten „{targetDeck.name}“</p>
      </FormField>
    );
  }
  // The switch between new and existing is hidden while there are no decks; which input follows
  // depends on form.targetKind alone. Each control passes change just the one field it edits.
  return (
    <FormField label="Speichern in">
      <div className="grid gap-2">
        {decks.length > 0 && (
          <SegmentedControl
            options={TARGET_KINDS}
            value={form.targetKind}
            onChange={(targetKind) => change({ targetKind })}
          />
        )}
        {form.targetKind === 'new' ? (
          <input
            className="input"
            aria-label="Name des Kastens"
            placeholder="Name des Kastens"
            value={form.deckName}
            onChange={(event) => change({ deckName: event.target.value })}
          />
        ) : (
          <Select
            aria-label="Kasten auswählen"
            options={decks}
            value={form.targetDeckId}
            onChange={(targetDeckId) => change({ targetDeckId })}
          />
        )}
      </div>
    </FormField>
  );
}
