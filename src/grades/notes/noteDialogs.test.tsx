import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { SubjectNote } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { SubjectNoteEditorDialog } from './SubjectNoteEditorDialog.tsx';
import { SubjectNoteViewerDialog } from './SubjectNoteViewerDialog.tsx';

const { addSubjectNote, updateSubjectNote } = useAppStore.getState();
const storedNotes = () => useAppStore.getState().subjectNotes;
const titleField = () => screen.getByLabelText<HTMLInputElement>('Titel');

beforeEach(() => startWithYear());

function openEditor(initial?: SubjectNote) {
  const onClose = vi.fn();
  const dialog = (note?: SubjectNote) => (
    <SubjectNoteEditorDialog open onClose={onClose} subjectId="maths" initial={note} />
  );
  const { rerender } = render(dialog(initial));
  return { onClose, receive: (note: SubjectNote) => rerender(dialog(note)) };
}

async function save(onClose: () => void) {
  fireEvent.click(screen.getByRole('button', { name: 'Speichern' }));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  await restart();
}

test('a new note is stored trimmed, in the first colour', async () => {
  const { onClose } = openEditor();
  fireEvent.change(titleField(), { target: { value: '  Heft mit Rand ' } });
  fireEvent.change(screen.getByLabelText('Mehr dazu (optional)'), { target: { value: ' \n ' } });
  await save(onClose);

  const [note] = storedNotes();
  expect(note).toMatchObject({ subjectId: 'maths', title: 'Heft mit Rand', color: '#ef4444' });
  expect(note).not.toHaveProperty('body');
});

test('a note whose text is cleared keeps its title and is stored without a text', async () => {
  const note = await addSubjectNote({
    subjectId: 'maths',
    title: 'A',
    body: 'B',
    color: '#22c55e',
  });
  const { onClose } = openEditor(note);
  fireEvent.change(screen.getByLabelText('Mehr dazu (optional)'), { target: { value: '' } });
  await save(onClose);

  expect(storedNotes()).toHaveLength(1);
  expect(storedNotes()[0]).toMatchObject({ title: 'A', color: '#22c55e' });
  expect(storedNotes()[0]).not.toHaveProperty('body');
});

test('a note that arrives through sync does not overwrite what is being typed', async () => {
  const note = await addSubjectNote({ subjectId: 'maths', title: 'A', color: '#22c55e' });
  const { receive } = openEditor(note);
  fireEvent.change(titleField(), { target: { value: 'getippt' } });
  receive({ ...note, title: 'vom anderen Gerät' });
  expect(titleField().value).toBe('getippt');
});

test.each([
  [79, null],
  [80, 'Noch 20 Zeichen'],
  [100, 'Titel ist voll – 100 Zeichen'],
])('after %i characters the title says: %s', (length, hint) => {
  openEditor();
  fireEvent.change(titleField(), { target: { value: 'x'.repeat(length) } });
  expect(screen.queryByText(/Zeichen/)?.textContent ?? null).toBe(hint);
});

test('a title of blanks cannot be saved', () => {
  openEditor();
  fireEvent.change(titleField(), { target: { value: '   ' } });
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Speichern' }).disabled).toBe(true);
});

test('the viewer shows changes of the stored note', async () => {
  const note = await addSubjectNote({ subjectId: 'maths', title: 'Alt', color: '#22c55e' });
  render(<SubjectNoteViewerDialog open note={note} onClose={vi.fn()} onEdit={vi.fn()} />);
  expect(screen.getByText('Nur ein Titel – kein weiterer Text.')).toBeTruthy();
  await act(() => updateSubjectNote(note.id, { title: 'Neu' }));
  expect(screen.getByRole('dialog', { name: 'Neu' })).toBeTruthy();
});

test('the viewer asks before it deletes the note, and says when that fails', async () => {
  const note = await addSubjectNote({ subjectId: 'maths', title: 'Neu', color: '#22c55e' });
  const onClose = vi.fn();
  render(<SubjectNoteViewerDialog open note={note} onClose={onClose} onEdit={vi.fn()} />);
  fireEvent.click(screen.getByRole('button', { name: 'Löschen' }));
  expect(await answerQuestion('Abbrechen')).toBe('Notiz „Neu“ wirklich löschen?');
  expect(storedNotes()).toHaveLength(1);

  const { deleteSubjectNote } = useAppStore.getState();
  useAppStore.setState({ deleteSubjectNote: () => Promise.reject(new Error('UnknownError')) });
  fireEvent.click(screen.getByRole('button', { name: 'Löschen' }));
  await answerQuestion('Löschen');
  await screen.findByText(/nicht geklappt/);

  useAppStore.setState({ deleteSubjectNote });
  fireEvent.click(screen.getByRole('button', { name: 'Löschen' }));
  await answerQuestion('Löschen');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(storedNotes()).toHaveLength(0);
});
