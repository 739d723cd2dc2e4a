import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { buildGrade } from '#/testing/buildRecords.ts';
import { TestTopics } from './TestTopics.tsx';

test('a new topic is added to the earlier ones, even if the half-year of the test is not shown', async () => {
  const known = { id: 'a', label: 'Brüche', status: 'red' as const };
  const exam = buildGrade({ id: 'exam', studyChecklist: [known] });
  const updateGrade = vi.fn().mockResolvedValue(undefined);
  useAppStore.setState({ grades: [], allYearGrades: [exam], updateGrade });

  render(<TestTopics test={exam} emptyText="" placeholder="" addLabel="Hinzufügen" />);
  fireEvent.change(screen.getByLabelText('Neues Thema'), { target: { value: 'Terme' } });
  fireEvent.click(screen.getByRole('button', { name: 'Hinzufügen' }));

  await waitFor(() => expect(updateGrade).toHaveBeenCalled());
  expect(updateGrade.mock.calls[0][1].studyChecklist).toMatchObject([known, { label: 'Terme' }]);
});
