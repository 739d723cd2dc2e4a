import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { signInForAi, startWithYear } from '#/testing/testStore.ts';
import { TimetableScanModal } from './TimetableScanModal.tsx';

const requestAi = vi.hoisted(() => vi.fn());
vi.mock('#/data/services/aiRequestService.ts', () => ({
  requestAi,
  requireAiBackend() {},
  async requireAiFeature() {},
}));
vi.mock('#/data/services/aiUploadService.ts', () => ({
  filesToAiUploads: async (files: File[]) => files.map(({ name }) => name),
}));

const MATHS = { weekday: 1, start: '08:00', end: '08:45', subjectName: 'Mathematik' };

const modal = (open: boolean) => <TimetableScanModal open={open} onClose={() => {}} />;
const press = (name: string | RegExp) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

async function recognize(fileNames = ['plan']) {
  const files = fileNames.map((name) => new File([''], name, { type: 'application/pdf' }));
  fireEvent.change(document.querySelector('input[multiple]') as Element, { target: { files } });
  await press('Stundenplan erkennen');
}

beforeEach(async () => {
  requestAi.mockReset();
  await startWithYear();
  await signInForAi();
});

test('at most four files are sent, and kept after a failure', async () => {
  requestAi.mockResolvedValueOnce({ lessons: [] }).mockResolvedValueOnce({ lessons: [MATHS] });
  render(modal(true));
  await recognize(['1', '2', '3', '4', '5']);
  await screen.findByText('Die KI hat keinen Stundenplan erkannt.');
  await press('Stundenplan erkennen');
  await screen.findByText('1 Stunde erkannt.');
  expect(requestAi.mock.lastCall?.[1]).toEqual({ subjects: [], files: ['1', '2', '3', '4'] });
});

test('unusable rows are ignored, and so is an `assumedTimes` that is not a boolean', async () => {
  const unusable = [0, 7, 2.5, 'x'].map((weekday) => ({ ...MATHS, weekday }));
  requestAi.mockResolvedValueOnce({ lessons: [...unusable, { ...MATHS, subjectName: ' ' }, null] });
  render(modal(true));
  await recognize();
  await screen.findByText('Die KI hat keinen Stundenplan erkannt.');

  const lessons = [...unusable, { ...MATHS, weekday: '3', room: null }];
  requestAi.mockResolvedValueOnce({ lessons, assumedTimes: 1 });
  await press('Stundenplan erkennen');
  await screen.findByText('1 Stunde erkannt.');
  expect(screen.queryByText(/keine Uhrzeiten/)).toBeNull();
});

test('a response to a request from before the dialog was closed does not replace the new draft', async () => {
  const late = Promise.withResolvers();
  requestAi.mockReturnValueOnce(late.promise).mockResolvedValueOnce({ lessons: [MATHS] });
  const { rerender } = render(modal(true));
  await recognize();
  rerender(modal(false));
  rerender(modal(true));
  await recognize();
  await screen.findByText('1 Stunde erkannt.');

  await act(async () => late.resolve({ lessons: [MATHS, MATHS] }));
  screen.getByText('1 Stunde erkannt.');
});

test('an edit by the AI can be compared and undone, and the old version is read-only', async () => {
  requestAi.mockResolvedValueOnce({ lessons: [MATHS] });
  render(modal(true));
  await recognize();
  const field = await screen.findByLabelText('Mit KI ändern');
  requestAi.mockResolvedValueOnce({ lessons: [{ ...MATHS, start: '7:55' }] });
  fireEvent.change(field, { target: { value: ' früher ' } });
  await press('Ändern');
  await screen.findByRole('button', { name: 'Mathematik, 07:55 – 08:45' });
  expect(requestAi.mock.lastCall?.[1]).toMatchObject({ instruction: 'früher', lessons: [MATHS] });

  fireEvent.click(screen.getByRole('tab', { name: 'Vorher' }));
  await press('Mathematik, 08:00 – 08:45');
  expect(screen.queryByRole('dialog', { name: 'Stunde bearbeiten' })).toBeNull();
  expect(screen.getByRole('button', { name: /übernehmen$/ })).toHaveProperty('disabled', true);

  await press('Rückgängig');
  await press('1 Stunde übernehmen');
  await screen.findByText('1 Stunde übernommen');
  expect(useAppStore.getState().lessons).toMatchObject([{ start: '08:00' }]);
});

test('closing and undoing ask first, but only if corrections by hand would be lost', async () => {
  const { addSubject, addLesson } = useAppStore.getState();
  const { id: subjectId } = await addSubject(buildSubject({ name: 'Mathematik' }));
  await addLesson(buildLesson({ subjectId, start: '08:00', end: '08:45' }));
  const onClose = vi.fn();
  render(<TimetableScanModal open mode="edit" onClose={onClose} />);
  const pressEscape = () => fireEvent.keyDown(document.body, { key: 'Escape' });
  await screen.findByRole('button', { name: 'Mathematik, 08:00 – 08:45' });
  await act(async () => pressEscape());
  expect(onClose).toHaveBeenCalledOnce();

  requestAi.mockResolvedValueOnce({ lessons: [{ ...MATHS, start: '7:55' }] });
  fireEvent.change(screen.getByLabelText('Mit KI ändern'), { target: { value: 'früher' } });
  await press('Ändern');
  await press('Mathematik, 07:55 – 08:45');
  fireEvent.change(screen.getByLabelText('Raum (optional)'), { target: { value: '204' } });
  await press('Speichern');
  pressEscape();
  await answerQuestion('Weiter bearbeiten');
  expect(onClose).toHaveBeenCalledOnce();

  await press('Rückgängig');
  expect(await answerQuestion('Abbrechen')).toContain('Was du danach selbst geändert hast');
  screen.getByRole('button', { name: /^Mathematik, 07:55/ });
});
