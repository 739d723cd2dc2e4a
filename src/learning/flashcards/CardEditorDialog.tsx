import { type RefObject, useRef, useState } from 'react';
import { changedFields } from '#/data/base/changedFields.ts';
import { sameContent } from '#/data/base/sameContent.ts';
import { isVocabIn } from '#/data/decks/deckSubject.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { askToDelete } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TextAreaField } from '#/shell/kit/TextField.tsx';
import { type Choice, ChooseOrCreateField, resolveChoice } from './ChooseOrCreateField.tsx';

const EXAMPLES = {
  vocabulary: { front: 'the bag', back: 'die Tasche' },
  question: { front: 'Was ist die Ableitung von sin(x)?', back: 'cos(x)' },
};

type CardTexts = Record<'front' | 'back' | 'note', string>;

interface CardEditorDialogProps extends DialogProps {
  deckId: string;
  /** The topic of a new card. */
  defaultTopicId?: string;
  /** The card to edit, or none for new cards. Read on opening and when its id changes. */
  initial?: Flashcard;
}

export function CardEditorDialog(props: CardEditorDialogProps) {
  const formKey = useFormKey(props.open, props.initial?.id ?? props.defaultTopicId);
  return formKey > 0 && <CardEditor key={formKey} {...props} />;
}

function CardEditor({ open, onClose, deckId, ...opening }: CardEditorDialogProps) {
  const [initial] = useState(opening.initial);
  const [texts, setTexts] = useState(() => textsOf(initial));
  const [topic, setTopic] = useState<Choice>({ id: initial?.topicId ?? opening.defaultTopicId });
  const topics = useAppStore((state) => state.cardTopics);
  const isVocab = useAppStore(({ decks, subjects }) =>
    decks.some((deck) => deck.id === deckId && isVocabIn(deck, subjects)),
  );
  const frontField = useRef<HTMLTextAreaElement>(null);
  const [front, back] = [texts.front.trim(), texts.back.trim()];
  const isIncomplete = !front || !back;

  const saving = useAction(async () => {
    const { addCard, updateCard, addTopic } = useAppStore.getState();
    const topicId = await resolveChoice(topic, (name) => addTopic({ deckId, name }));
    setTopic({ id: topicId });
    const fields = { front, back, note: texts.note.trim() || undefined, topicId };
    if (initial) await updateCard(initial.id, changedFields(fields, initial));
    else await addCard({ ...fields, deckId });
  });
  const deleting = useAction(async (id: string) => {
    if (!(await askToDelete('Karte wirklich löschen?'))) return;
    await useAppStore.getState().deleteCard(id);
    onClose();
  });

  async function save() {
    if (await saving.run()) onClose();
  }

  async function saveAndGoOn() {
    // Focused during the tap itself: later, a phone would already have closed its keyboard.
    frontField.current?.focus();
    // Cleared before storing, because the next card may be typed meanwhile.
    setTexts(textsOf());
    if (!(await saving.run())) setTexts((next) => joinTexts(texts, next));
  }

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title={initial ? 'Karte bearbeiten' : 'Neue Karte'}
      hasChanges={!sameContent(texts, textsOf(initial)) || Boolean(topic.newName)}
      headerRight={
        !initial && (
          <Button
            size="sm"
            title="Speichern & nächste"
            disabled={isIncomplete || saving.busy}
            onClick={saveAndGoOn}
          >
            + Nächste
          </Button>
        )
      }
      onSave={save}
      saveDisabled={isIncomplete}
      saveBusy={saving.busy}
      onDelete={initial && (() => deleting.run(initial.id))}
    >
      <SaveFailure error={saving.error ?? deleting.error} />
      <TextFields
        texts={texts}
        onChange={setTexts}
        frontField={frontField}
        example={isVocab ? EXAMPLES.vocabulary : EXAMPLES.question}
      />
      <ChooseOrCreateField
        label="Thema"
        noneLabel="— Kein Thema —"
        newLabel="+ Neues Thema …"
        nameLabel="Name des neuen Themas"
        options={topics.filter((other) => other.deckId === deckId)}
        value={topic}
        onChange={setTopic}
      />
    </ModalDialog>
  );
}

interface TextFieldsProps {
  texts: CardTexts;
  onChange: (texts: CardTexts) => void;
  frontField: RefObject<HTMLTextAreaElement | null>;
  example: Record<'front' | 'back', string>;
}

function TextFields({ texts, onChange, frontField, example }: TextFieldsProps) {
  return (
    <>
      <TextAreaField
        label="Vorderseite (Frage / Begriff)"
        ref={frontField}
        autoFocus
        placeholder={`z. B. ${example.front}`}
        value={texts.front}
        onChange={(front) => onChange({ ...texts, front })}
      />
      <TextAreaField
        label="Rückseite (Antwort)"
        placeholder={`z. B. ${example.back}`}
        value={texts.back}
        onChange={(back) => onChange({ ...texts, back })}
      />
      <TextAreaField
        label={
          <>
            Zusatz{' '}
            <span className="font-normal text-muted">(optional – Beispielsatz, Merkhilfe)</span>
          </>
        }
        className="min-h-0"
        placeholder="Wird beim Lernen unter der Lösung gezeigt, aber nie abgefragt."
        value={texts.note}
        onChange={(note) => onChange({ ...texts, note })}
      />
    </>
  );
}

/** Each text of the card that was not stored, followed by what was typed of the next card. */
function joinTexts(failed: CardTexts, next: CardTexts): CardTexts {
  const join = (field: keyof CardTexts) => [failed[field], next[field]].filter(Boolean).join('\n');
  return { front: join('front'), back: join('back'), note: join('note') };
}

function textsOf(card?: Flashcard): CardTexts {
  return { front: card?.front ?? '', back: card?.back ?? '', note: card?.note ?? '' };
}
