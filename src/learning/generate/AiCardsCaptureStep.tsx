import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { TextAreaField } from '#/shell/kit/TextField.tsx';
import type { AiCardsStyle } from './aiCardsService.ts';
import { CaptureFiles } from './CaptureFiles.tsx';
import type { CardWizard } from './useAiCardWizard.ts';

const STYLES: SegmentOption<AiCardsStyle>[] = [
  { value: 'learn', label: 'Begriff → Erklärung' },
  { value: 'quiz', label: 'Frage → Antwort' },
];

export function AiCardsCaptureStep({ wizard }: { wizard: CardWizard }) {
  const { form, targetDeck, error } = wizard;
  const isVocab = form.mode === 'vocab';
  const hasMaterial = wizard.captured.items.length > 0 || form.text.trim() !== '';

  return (
    <>
      {targetDeck && (
        <p className="wrap-anywhere text-second">
          Neue Karten kommen in <b className="text-strong">„{targetDeck.name}“</b>.
        </p>
      )}
      {isVocab ? <VocabFields wizard={wizard} /> : <MaterialFields wizard={wizard} />}
      {error && <Notice>{error}</Notice>}
      <Button
        variant="primary"
        icon={<Sparkles />}
        disabled={!hasMaterial}
        busy={wizard.busy}
        onClick={wizard.startGeneration}
      >
        {isVocab ? 'Vokabeln erkennen' : 'Karten erstellen'}
      </Button>
    </>
  );
}

function VocabFields({ wizard }: { wizard: CardWizard }) {
  const [isTyping, setIsTyping] = useState(wizard.form.text !== '');
  return (
    <>
      <CaptureFiles wizard={wizard} />
      {isTyping ? (
        <TextAreaField
          label="Vokabeln abtippen oder einfügen"
          rows={5}
          autoFocus
          placeholder={'Ein Paar pro Zeile, z. B.\nla jupe – der Rock\ndehors – draußen'}
          value={wizard.form.text}
          onChange={(text) => wizard.change({ text })}
        />
      ) : (
        <Button variant="text" size="sm" className="-my-3" onClick={() => setIsTyping(true)}>
          Kein Foto? Vokabeln abtippen
        </Button>
      )}
    </>
  );
}

function MaterialFields({ wizard }: { wizard: CardWizard }) {
  const { form, change } = wizard;
  return (
    <>
      <TextAreaField
        label="Lernstoff oder Thema"
        rows={5}
        placeholder="Zusammenfassung, Skript – oder einfach „Karten zur Französischen Revolution“."
        value={form.text}
        onChange={(text) => change({ text })}
      />
      <FormField label="Karten-Art">
        <SegmentedControl
          options={STYLES}
          value={form.style}
          onChange={(style) => change({ style })}
        />
      </FormField>
      <FormField
        label={
          <>
            Material anhängen <span className="font-normal text-muted">(optional)</span>
          </>
        }
      >
        <CaptureFiles wizard={wizard} />
      </FormField>
    </>
  );
}
