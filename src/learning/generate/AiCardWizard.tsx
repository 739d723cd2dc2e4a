import { ArrowLeft, Sparkles } from 'lucide-react';
import type { Deck } from '#/data/model/records.ts';
import { type CheckConsent, useAiConsent } from '#/shell/consent/useAiConsent.tsx';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { usePresence } from '#/shell/layers/usePresence.ts';
import { AiQuotaChip } from '#/shell/quota/AiQuotaChip.tsx';
import { AiCardsCaptureStep } from './AiCardsCaptureStep.tsx';
import { AiCardsGeneratingStep } from './AiCardsGeneratingStep.tsx';
import { AiCardsQuestionStep } from './AiCardsQuestionStep.tsx';
import { AiCardsResultStep } from './AiCardsResultStep.tsx';
import { AiCardsStartStep } from './AiCardsStartStep.tsx';
import { buildFollowUpQuestions, type FollowUpAnswer } from './followUps.ts';
import { type CardWizard, useAiCardWizard } from './useAiCardWizard.ts';
import { type StepNamed, stepBefore, wizardTitle } from './wizardSteps.ts';

interface AiCardWizardProps extends DialogProps {
  /** The deck that gets the cards; without one the pupil chooses. */
  intoDeckId?: string;
  /** Called after "Speichern & lernen". */
  onStudyDeck?: (deck: Deck) => void;
  /** Called to open the import of a text or file instead. */
  onManual?: () => void;
}

/** Turns photos, PDFs or text into flashcards. */
export function AiCardWizard(props: AiCardWizardProps) {
  const formKey = useFormKey(props.open, props.intoDeckId);
  // Unmounting the dialog after its closing animation releases the photos.
  return usePresence(props.open) && <WizardDialog key={formKey} {...props} />;
}

function WizardDialog(props: AiCardWizardProps) {
  // With a deck, the wizard opens where photos are added. Otherwise the step before asks.
  const onRefuse = props.intoDeckId ? props.onClose : undefined;
  const { checkConsent, modal } = useAiConsent({ onRefuse });
  const wizard = useAiCardWizard(props.intoDeckId, checkConsent);
  const { step, form, busy } = wizard;
  const previous = busy ? null : stepBefore(step, wizard.targetDeck !== undefined);

  return (
    <>
      <ModalDialog
        open={props.open}
        onClose={() => busy || props.onClose()}
        hideClose={busy}
        hasChanges={!busy && (wizard.captured.items.length > 0 || form.text.trim() !== '')}
        dialogLabel="Karten mit KI"
        title={wizardTitle(step, form.mode)}
        headerBadge={
          previous ? (
            <Button
              size="sm"
              icon={<ArrowLeft />}
              aria-label="Zurück"
              onClick={() => wizard.setStep(previous)}
            />
          ) : (
            <Tile soft size="sm" tone="var(--theme-primary)">
              <Sparkles aria-hidden="true" />
            </Tile>
          )
        }
        headerRight={<AiQuotaChip />}
        maxWidth="36rem"
      >
        <CurrentStep {...props} wizard={wizard} checkConsent={checkConsent} />
      </ModalDialog>
      {modal}
    </>
  );
}

interface CurrentStepProps extends AiCardWizardProps {
  wizard: CardWizard;
  checkConsent: CheckConsent;
}

function CurrentStep({ wizard, checkConsent, ...props }: CurrentStepProps) {
  const { step } = wizard;

  function openManualImport() {
    props.onClose();
    props.onManual?.();
  }

  function finish(deck: Deck, wantsToStudy: boolean) {
    if (wantsToStudy) props.onStudyDeck?.(deck);
    props.onClose();
  }

  switch (step.name) {
    case 'start':
      return (
        <AiCardsStartStep
          onManual={props.onManual && openManualImport}
          onChoose={(mode) => {
            wizard.change({ mode });
            wizard.clearError();
            wizard.setStep({ name: 'capture' });
            // Asked now, so that nothing is photographed or typed in vain.
            void checkConsent(undefined, () => wizard.setStep({ name: 'start' }));
          }}
        />
      );
    case 'capture':
      return <AiCardsCaptureStep wizard={wizard} />;
    case 'generating':
      return <AiCardsGeneratingStep {...step} mode={wizard.form.mode} />;
    case 'questions':
      return <CurrentQuestion wizard={wizard} step={step} />;
    case 'result':
      return <AiCardsResultStep wizard={wizard} step={step} onSaved={finish} />;
  }
}

function CurrentQuestion({ wizard, step }: { wizard: CardWizard; step: StepNamed<'questions'> }) {
  const { deck, index } = step;
  const questions = buildFollowUpQuestions(deck);
  const question = questions[index];

  function answer(given: FollowUpAnswer) {
    const answers = new Map(step.answers).set(question.id, given);
    if (index + 1 < questions.length) wizard.setStep({ ...step, answers, index: index + 1 });
    else void wizard.finishFollowUps(deck, answers);
  }

  return (
    <AiCardsQuestionStep
      key={index}
      question={question}
      index={index}
      count={questions.length}
      answer={step.answers.get(question.id)}
      busy={wizard.busy}
      onAnswer={answer}
    />
  );
}
