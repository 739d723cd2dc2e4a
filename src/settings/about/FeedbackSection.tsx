import { Bug, Check, Lightbulb, MessageSquare, Send } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { newId } from '#/data/base/newId.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { TextAreaField, TextField } from '#/shell/kit/TextField.tsx';
import { type Feedback, SENDER_MAX, sendFeedback } from './feedbackService.ts';

const TYPES: SegmentOption<Feedback['type']>[] = [
  { value: 'bug', label: 'Fehler', icon: <Bug /> },
  { value: 'idee', label: 'Idee', icon: <Lightbulb /> },
  { value: 'sonstiges', label: 'Sonstiges' },
];

const EMPTY_TEXTS = { title: '', description: '', email: '' };

export function FeedbackSection() {
  const flags = useFeatureFlags();
  const [feedback, setFeedback] = useState<Feedback>(() => ({
    id: newId(),
    type: 'idee',
    ...EMPTY_TEXTS,
  }));
  const [isSent, setIsSent] = useState(false);
  const change = (fields: Partial<Feedback>) =>
    setFeedback((last) => ({ ...last, ...fields, id: newId() }));
  const sending = useAction(async () => {
    await sendFeedback(feedback, useAppStore.getState().settings);
    setIsSent(true);
    change(EMPTY_TEXTS);
  });

  function submit(event: FormEvent) {
    event.preventDefault();
    void sending.run();
  }

  if (!flags.feedback) return <PausedCard />;
  if (isSent) return <SentCard onAgain={() => setIsSent(false)} />;
  return (
    <Card>
      <SectionHeader icon={<MessageSquare />} title="Feedback & Fehler melden" />
      <form className="grid gap-4" onSubmit={submit}>
        <p className="text-second text-sm">
          Hast du eine Idee, einen Fehler gefunden oder Verbesserungsvorschläge? Schreib es hier
          rein – geht direkt an den Entwickler.
        </p>
        <FeedbackFields feedback={feedback} onChange={change} />
        <p className="small">Dein Name und deine Schule aus dem Profil werden mitgeschickt.</p>
        {sending.error && <Notice>{sending.error}</Notice>}
        <Button
          type="submit"
          variant="primary"
          icon={<Send />}
          busy={sending.busy}
          disabled={!feedback.title.trim()}
        >
          Feedback absenden
        </Button>
      </form>
    </Card>
  );
}

interface FeedbackFieldsProps {
  feedback: Feedback;
  onChange: (fields: Partial<Feedback>) => void;
}

function FeedbackFields({ feedback, onChange }: FeedbackFieldsProps) {
  return (
    <>
      <FormField label="Typ">
        <SegmentedControl
          tinted
          options={TYPES}
          value={feedback.type}
          onChange={(type) => onChange({ type })}
        />
      </FormField>
      <TextField
        label="Titel *"
        required
        maxLength={200}
        placeholder={feedback.type === 'bug' ? 'Was funktioniert nicht?' : 'Worum geht es?'}
        value={feedback.title}
        onChange={(title) => onChange({ title })}
      />
      <TextAreaField
        label="Beschreibung"
        rows={5}
        maxLength={2000}
        placeholder="Beschreib das Problem oder die Idee genauer …"
        value={feedback.description}
        onChange={(description) => onChange({ description })}
      />
      <TextField
        label="E-Mail (optional)"
        type="email"
        autoComplete="email"
        maxLength={SENDER_MAX}
        placeholder="Falls wir nachfragen sollen"
        value={feedback.email}
        onChange={(email) => onChange({ email })}
      />
    </>
  );
}

function PausedCard() {
  return (
    <EmptyCard
      icon={<MessageSquare />}
      title="Feedback ist aktuell pausiert"
      description="Das Feedback-Formular ist vorübergehend deaktiviert oder wird gerade gewartet."
    />
  );
}

function SentCard({ onAgain }: { onAgain: () => void }) {
  return (
    <EmptyCard
      icon={<Check />}
      tone="var(--hue-emerald)"
      title="Danke für dein Feedback!"
      description="Deine Nachricht ist angekommen. Wir schauen uns das an."
      action={<Button onClick={onAgain}>Noch etwas senden</Button>}
    />
  );
}
