import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { TermSwitchGuard } from './TermSwitchGuard.tsx';
import { fetchCourseQuestions, finishUpperPeriodTransition } from './transitionService.ts';

vi.mock(import('./transitionService.ts'), async (original) => ({
  ...(await original()),
  fetchCourseQuestions: vi.fn(),
  finishUpperPeriodTransition: vi.fn(),
}));
const load = vi.mocked(fetchCourseQuestions);
const finish = vi.mocked(finishUpperPeriodTransition);
const setActiveTerm = vi.fn(async () => {});

beforeEach(async () => {
  vi.resetAllMocks();
  setClock(new Date(2027, 4, 1).getTime());
  await startWithYear({ oberstufe: true, schoolId: 'school' });
  useAppStore.setState({ authUser: { id: 'mia' }, setActiveTerm });
  load.mockResolvedValue({
    decisions: [
      { sourceGroupId: 'g', sourceName: 'Kunst 1', sourceSubject: 'Kunst', action: 'continue' },
    ],
    targets: [],
    isManaged: false,
  });
  render(
    <TermSwitchGuard>
      {(request) => (
        <button type="button" onClick={() => request(3)}>
          13/1
        </button>
      )}
    </TermSwitchGuard>,
  );
});
afterEach(() => setClock(null));

const tap = async (text: string) => fireEvent.click(await screen.findByText(text));
const enter = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });

test('the question about the courses can be loaded again after an error, and is asked again if postponed', async () => {
  load.mockRejectedValueOnce(new Error('Kein Netz'));
  await tap('13/1');
  await tap('Erneut versuchen');
  await screen.findByText('Kunst 1');
  await tap('Später');
  await tap('13/1');
  await screen.findByText('Kunst 1');
  expect(setActiveTerm).not.toHaveBeenCalled();
});

test('the half-year switches without a question when there is nothing to decide, and the backend is asked only once', async () => {
  load.mockResolvedValue(null);
  await tap('13/1');
  await waitFor(() => expect(setActiveTerm).toHaveBeenCalledWith(3));
  await tap('13/1');
  expect(load).toHaveBeenCalledOnce();
});

test('without a network the half-year switches at once, and the question follows later', async () => {
  load.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  setActiveTerm.mockImplementation(async () => {
    const secondYear = useAppStore.getState().schoolPeriods.find(({ kind }) => kind === 'upper-13');
    useAppStore.setState({ activeSchoolPeriodId: secondYear?.id });
  });
  await tap('13/1');
  await waitFor(() => expect(setActiveTerm).toHaveBeenCalledWith(3));
  fireEvent(window, new Event('online'));
  await screen.findByText('Kunst 1');
});

test('the dialog stays open while it saves, and a retry uses the same request id', async () => {
  await tap('13/1');
  await screen.findByText('Kunst 1');
  enter('Entscheidung', 'create');
  enter('Fach', ' ');
  expect(screen.getByText('Wechsel fertigstellen')).toHaveProperty('disabled', true);
  enter('Fach', 'Musik');

  const attempt = Promise.withResolvers<void>();
  finish.mockReturnValueOnce(attempt.promise);
  await tap('Wechsel fertigstellen');
  fireEvent.click(screen.getByLabelText('Schließen'));
  await act(async () => attempt.reject(new Error('Kein Netz')));
  screen.getByText('Kein Netz');

  await tap('Wechsel fertigstellen');
  await waitFor(() => expect(setActiveTerm).toHaveBeenCalledWith(3));
  expect(finish.mock.calls[1]).toEqual(finish.mock.calls[0]);
  expect(useAppStore.getState().subjects).toMatchObject([{ name: 'Musik', system: 'oberstufe' }]);
});
