import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { fetchMembersByGroup } from '#/data/services/groupMemberService.ts';
import { fetchMyGroupMembershipsForPeriod } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { HomeworkSharingSettingsSection } from './HomeworkSharingSettingsSection.tsx';

vi.mock('#/data/services/groupMemberService.ts', { spy: true });
vi.mock('#/data/services/groupService.ts', { spy: true });

const CLASS = {
  groupId: '9b',
  kind: 'klasse',
  name: '9b',
  subjectName: null,
  joinedAt: 1,
} as const;
const NO_CLASSMATES = 'Außer dir sind noch keine Mitschüler in dieser Klasse.';

test('without a connection, class and classmates are not said to be missing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const offline = new TypeError('Failed to fetch');
  useAppStore.setState({
    authUser: { id: 'me' },
    activeSchoolPeriodId: 'period',
    settings: { ...DEFAULT_SETTINGS, id: 'app', homeworkSharingMode: 'klasse' },
  });
  vi.mocked(fetchMyGroupMembershipsForPeriod)
    .mockRejectedValueOnce(offline)
    .mockResolvedValue([CLASS]);
  vi.mocked(fetchMembersByGroup)
    .mockRejectedValueOnce(offline)
    .mockResolvedValue(new Map([['9b', [{ userId: 'me', displayName: 'Lena' }]]]));
  const goOnline = () => window.dispatchEvent(new Event('online'));

  render(<HomeworkSharingSettingsSection accountCard={null} onNavigateToSection={() => {}} />);
  await screen.findByText('Deine Klasse und deine Kurse konnten nicht geladen werden.');

  goOnline();
  const failures = await screen.findAllByText('Deine Mitschüler konnten nicht geladen werden.');
  expect(failures).toHaveLength(2);
  expect(screen.queryByText(NO_CLASSMATES)).toBeNull();

  goOnline();
  await screen.findByText(NO_CLASSMATES);
});
