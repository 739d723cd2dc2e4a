import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { SubjectsSettingsSection } from './SubjectsSettingsSection.tsx';

vi.mock('#/data/sync/push.ts', async (original) => ({
  ...(await original()),
  flushSyncQueue: () => new Promise(() => {}),
}));

const LANGUAGES = { id: 'languages', label: 'Sprachen' };
const ARTS = { id: 'arts', label: 'Künste' };

beforeEach(async () => {
  await startWithYear();
  const rows = ['Deutsch:hauptfach', 'Kunst:arts', 'Musik:arts', 'Mathematik:hauptfach'];
  await db.subjects.bulkAdd(
    rows.map((row, position) => {
      const [name, category] = row.split(':');
      return buildSubject({ name, category, position, schoolYearId: 'year' });
    }),
  );
  await restart();
  await useAppStore.getState().setSettings({ customSubjectCategories: [LANGUAGES, ARTS] });
  render(<SubjectsSettingsSection />);
});

const labels = () =>
  useAppStore.getState().settings?.customSubjectCategories.map(({ label }) => label);
const order = () => useAppStore.getState().subjects.map(({ name }) => name);

test('a category can be renamed by clearing its name first, but never to an empty name', async () => {
  const field = screen.getByLabelText<HTMLInputElement>('Kategorie Sprachen umbenennen');
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.change(field, { target: { value: 'Alte ' } });
  expect(field.value).toBe('Alte ');
  fireEvent.blur(field);
  await waitFor(() => expect(labels()).toEqual(['Alte', 'Künste']));

  fireEvent.change(field, { target: { value: ' ' } });
  fireEvent.blur(field);
  expect(field.value).toBe('Alte');
  expect(labels()).toEqual(['Alte', 'Künste']);
});

test('the new name of a category is kept when another one is deleted right after the change', async () => {
  const field = screen.getByLabelText('Kategorie Künste umbenennen');
  fireEvent.change(field, { target: { value: 'Kreatives' } });
  fireEvent.blur(field);
  fireEvent.click(screen.getByRole('button', { name: 'Kategorie löschen' }));
  await waitFor(() => expect(labels()).toEqual(['Kreatives']));
});

test('a category in use cannot be deleted', () => {
  const inUse = screen.getByTitle('Erst alle Fächer auf eine andere Kategorie umstellen');
  expect(inUse).toHaveProperty('disabled', true);
});

test('an existing category cannot be added again, but one that differs by an umlaut can', async () => {
  const field = screen.getByLabelText<HTMLInputElement>('Eigene Kategorie, z. B. Profilfach');
  fireEvent.change(field, { target: { value: 'hauptfach' } });
  await act(async () => void fireEvent.submit(field));
  expect(field.value).toBe('hauptfach');

  fireEvent.change(field, { target: { value: 'Kunste' } });
  fireEvent.submit(field);
  await waitFor(() => expect(labels()).toEqual(['Sprachen', 'Künste', 'Kunste']));
});

test('categories added in quick succession are all stored, even if the backend never answers', async () => {
  act(() => useAppStore.setState({ authUser: { id: 'mia', email: 'mia@schule.test' } }));
  const field = screen.getByLabelText('Eigene Kategorie, z. B. Profilfach');
  for (const value of ['MINT', 'Sport']) {
    fireEvent.change(field, { target: { value } });
    fireEvent.submit(field);
  }
  await waitFor(() => expect(labels()).toEqual(['Sprachen', 'Künste', 'MINT', 'Sport']));
});

test('an arrow button and the handle move a subject past the next one in its group, even if subjects of other groups are between them', async () => {
  const mathsRow = within(screen.getAllByRole('listitem')[1]);
  fireEvent.click(mathsRow.getByTitle('Nach oben'));
  await waitFor(() => expect(order()).toEqual(['Mathematik', 'Kunst', 'Musik', 'Deutsch']));

  fireEvent.keyDown(screen.getByLabelText('Deutsch verschieben'), { key: 'ArrowUp' });
  await waitFor(() => expect(order()).toEqual(['Deutsch', 'Kunst', 'Musik', 'Mathematik']));
});
