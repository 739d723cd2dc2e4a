import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Group } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { SchoolPanel } from './SchoolPanel.tsx';
import { fetchSchoolGroups } from './schoolGroupsService.ts';

vi.mock('./schoolGroupsService.ts');

const CLASS = { id: '9b', kind: 'klasse', name: '9b', memberCount: 2 } as Group;
const SCHOOL = { school: null, memberCount: 2, bannedGroupIds: new Set<string>() };
const offline = new TypeError('Failed to fetch');

test('without a connection, a pupil is not asked to join a class, and a class already shown stays', async () => {
  vi.mocked(fetchSchoolGroups)
    .mockRejectedValueOnce(offline)
    .mockResolvedValueOnce({ ...SCHOOL, groups: [CLASS], myGroupIds: new Set(['9b']) })
    .mockRejectedValueOnce(offline);
  const period = { id: 'period', schoolYearId: TEST_YEAR.id } as never;
  render(<SchoolPanel schoolId="school" period={period} year={TEST_YEAR} />);
  await screen.findByText(/^Keine Verbindung/);
  expect(screen.queryByText('Klassenbuchstabe')).toBeNull();

  const returnToPage = () => act(async () => document.dispatchEvent(new Event('visibilitychange')));
  await returnToPage();
  await screen.findByText('9b');
  expect(screen.queryByText(/^Keine Verbindung/)).toBeNull();

  await returnToPage();
  await screen.findByText(/^Keine Verbindung/);
  screen.getByText('9b');
});

test('a pupil who was in a class until the school was checked enters it again with one tap', async () => {
  vi.mocked(fetchSchoolGroups).mockResolvedValue({ ...SCHOOL, groups: [], myGroupIds: new Set() });
  useAppStore.setState({ formerLetter: 'b' });
  const period = { id: 'period', schoolYearId: TEST_YEAR.id, gradeLevel: 9 } as never;
  render(<SchoolPanel schoolId="school" period={period} year={TEST_YEAR} />);
  const enter = await screen.findByRole('button', { name: 'Klasse 9b betreten' });
  expect(enter).toHaveProperty('disabled', false);
});
