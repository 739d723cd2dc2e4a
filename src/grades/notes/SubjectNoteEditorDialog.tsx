import { AlignLeft, Check, Palette, StickyNote, Type } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { changedFields } from '#/data/base/changedFields.ts';
import { withCapital } from '#/data/base/german.ts';
import type { SubjectNote } from '#/data/model/records.ts';
import { SUBJECT_NOTE_COLORS, SUBJECT_NOTE_TITLE_MAX } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { colorName } from '#/data/subjects/colorWords.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TextAreaField, TextField } from '#/shell/kit/TextField.tsx';

/** The pupil is told how many characters are left once there are only this many. */
const FEW_CHARACTERS = 20;

interface SubjectNoteEditorDialogProps extends DialogProps {
  subjectId: string;
  /** The note to edit, read when the dialog opens; absent for a new note. */
  initial?: SubjectNote;
}

export function SubjectNoteEditorDialog(props: SubjectNoteEditorDialogProps) {
  const formKey = useFormKey(props.open, props.initial?.id);
  return formKey > 0 && <NoteEditor key={formKey} {...props} />;
}

function NoteEditor({ open, onClose, subjectId, initial: given }: SubjectNoteEditorDialogProps) {
  const [initial] = useState(given);
  const [title, setTitle] = useState(initial?.title ?? '');
  const [body, setBody] = useState(initial?.body ?? '');
  const [color, setColor] = useState(initial?.color ?? SUBJECT_NOTE_COLORS[0]);
  const storedTitle = title.trim().slice(0, SUBJECT_NOTE_TITLE_MAX);

  const saving = useAction(async () => {
    const { addSubjectNote, updateSubjectNote } = useAppStore.getState();
    const fields = { title: storedTitle, body: body.trim() || undefined, color };
    if (initial) await updateSubjectNote(initial.id, changedFields(fields, initial));
    else await addSubjectNote({ ...fields, subjectId });
    onClose();
  });
  const deleting = useAction(async () => {
    await useAppStore.getState().deleteSubjectNote(initial?.id ?? '');
    onClose();
  });

  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      eyebrowIcon={<StickyNote aria-hidden="true" />}
      eyebrow={initial ? 'Notiz ändern' : 'Neue Notiz'}
      title={initial ? 'Notiz bearbeiten' : 'Notiz schreiben'}
      onSave={saving.run}
      saveDisabled={!storedTitle}
      saveBusy={saving.busy}
      onDelete={initial && deleting.run}
    >
      <SaveFailure error={saving.error ?? deleting.error} />
      <TextField
        label="Titel"
        icon={<Type aria-hidden="true" />}
        hint={titleHint(SUBJECT_NOTE_TITLE_MAX - title.length)}
        autoFocus
        placeholder="z. B. Fragt immer die letzte Stunde ab"
        maxLength={SUBJECT_NOTE_TITLE_MAX}
        value={title}
        onChange={setTitle}
      />
      <TextAreaField
        label="Mehr dazu (optional)"
        icon={<AlignLeft aria-hidden="true" />}
        className="min-h-[140px]"
        placeholder="Platz für alles, was nicht in eine Zeile passt."
        value={body}
        onChange={setBody}
      />
      <FormField label="Farbe" icon={<Palette aria-hidden="true" />}>
        <NoteColors value={color} onChange={setColor} />
      </FormField>
    </ModalDialog>
  );
}

function titleHint(charactersLeft: number): ReactNode {
  if (charactersLeft > FEW_CHARACTERS) return null;
  if (charactersLeft > 0) return `Noch ${charactersLeft} Zeichen`;
  return <span className="bad">Titel ist voll – {SUBJECT_NOTE_TITLE_MAX} Zeichen</span>;
}

interface NoteColorsProps {
  value: string;
  onChange: (color: string) => void;
}

function NoteColors({ value, onChange }: NoteColorsProps) {
  return (
    <div className="note-colors">
      {SUBJECT_NOTE_COLORS.map((color) => (
        <button
          key={color}
          type="button"
          className="tone"
          style={{ '--tone': color }}
          aria-label={withCapital(colorName(color))}
          aria-pressed={color === value}
          onClick={() => onChange(color)}
        >
          {color === value && <Check aria-hidden="true" />}
        </button>
      ))}
    </div>
  );
}
