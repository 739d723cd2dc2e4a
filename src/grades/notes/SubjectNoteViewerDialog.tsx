import { Pencil, StickyNote } from 'lucide-react';
import { formatDate } from '#/data/base/dates.ts';
import type { SubjectNote } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';

export interface SubjectNoteViewerDialogProps {
  open: boolean;
  /** The dialog follows the stored note. */
  note: SubjectNote | null;
  onClose: () => void;
  /** The owner closes the dialog and opens the editor with the note. */
  onEdit: (note: SubjectNote) => void;
}

export function SubjectNoteViewerDialog(props: SubjectNoteViewerDialogProps) {
  const { open, note: given, onClose, onEdit } = props;
  const stored = useAppStore((state) => state.subjectNotes.find(({ id }) => id === given?.id));
  const note = stored ?? given;
  const deleting = useAction(async () => {
    await useAppStore.getState().deleteSubjectNote(note?.id ?? '');
    onClose();
  });

  function confirmDelete() {
    if (confirm(`Notiz „${note?.title}" wirklich löschen?`)) deleting.run();
  }

  return (
    <ModalDialog
      open={open && note !== null}
      onClose={onClose}
      zIndexClass="z-(--z-dialog-2)"
      eyebrowIcon={<StickyNote aria-hidden="true" />}
      eyebrow="Notiz"
      title={<span className="note-title">{note?.title}</span>}
      dialogLabel={note?.title ?? ''}
      headerRight={
        <Button
          size="sm"
          icon={<Pencil aria-hidden="true" />}
          aria-label="Bearbeiten"
          title="Bearbeiten"
          onClick={() => note && onEdit(note)}
        />
      }
      onDelete={confirmDelete}
    >
      {note && <NoteText note={note} />}
    </ModalDialog>
  );
}

function NoteText({ note }: { note: SubjectNote }) {
  return (
    <div className="note-text tone" style={{ '--tone': note.color }}>
      {note.body ? <p>{note.body}</p> : <p className="none">Nur ein Titel – kein weiterer Text.</p>}
      <p className="small">Angelegt am {formatDate(note.createdAt)}</p>
    </div>
  );
}
