import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fetchAllGroups } from '#/data/services/groupService.ts';
import { NO_YEAR_ANSWERS } from '../yearAnswers.ts';
import type { YearSetup } from '../yearSteps.ts';
import { CoursesStep } from './CoursesStep.tsx';

vi.mock('#/data/services/groupService.ts');

test('without a connection, the step does not claim that the school has no courses', async () => {
  vi.mocked(fetchAllGroups).mockRejectedValue(new TypeError('Failed to fetch'));
  const answers = { ...NO_YEAR_ANSWERS, schoolId: 'school', gradeLevel: 12 };
  render(<CoursesStep {...({ answers } as YearSetup)} />);
  await screen.findByText(/^Keine Verbindung/);
  expect(screen.queryByText(/noch keine Kurse/)).toBeNull();
});
