import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { NO_CONNECTION } from '#/data/clients/connectionFailure.ts';
import type { SchoolPeriod } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { requestClassAccess } from '#/data/services/classRequestService.ts';
import {
  enterClassAtSchool,
  joinOrCreateClassForPeriod,
} from '#/data/services/groupJoinService.ts';
import { useAppStore } from '#/data/store/store.ts';
import {
  type InviteLink,
  listenForInvites,
  parseInviteUrl,
  readPendingInvite,
  savePendingInvite,
} from '#/shell/links/invites.ts';
import { answerQuestion } from '#/testing/questions.ts';
import { InviteDialog } from './InviteDialog.tsx';
import { useWaitingInvite } from './useWaitingInvite.ts';

const { consent } = vi.hoisted(() => ({ consent: vi.fn(() => null as object | null) }));
vi.mock('#/shell/consent/useParentConsent.ts', () => ({ useParentConsent: consent }));

vi.mock('#/data/services/classRequestService.ts', () => ({ requestClassAccess: vi.fn() }));
vi.mock('#/data/services/groupJoinService.ts', async (original) => ({
  ...(await original<object>()),
  joinOrCreateClassForPeriod: vi.fn(),
  enterClassAtSchool: vi.fn(),
}));
vi.mock('#/data/services/knownMembershipsService.ts', () => ({
  loadMemberships: async () => [{ kind: 'klasse', name: 'F12b', gradeLevel: 12, letter: 'b' }],
}));
vi.mock('#/data/services/signedInService.ts', () => ({
  requireSignedIn: async () => ({ userId: 'me' }),
}));
vi.mock('#/data/services/profileService.ts', () => ({
  lookupByFriendCode: async (code: string) => {
    if (code === 'NNNNNN') throw new Error(NO_CONNECTION);
    if (code === 'PPPPPP') return { userId: 'ben', displayName: 'Ben' };
    return code === 'MMMMMM' ? { userId: 'me', displayName: 'Lena' } : null;
  },
}));

beforeEach(() => {
  vi.mocked(joinOrCreateClassForPeriod).mockClear();
  vi.mocked(enterClassAtSchool).mockClear();
  useAppStore.setState({
    authUser: { id: 'me' },
    settings: { ...DEFAULT_SETTINGS, id: 'app', name: 'Lena' },
    activeSchoolYearId: 'year',
    activeSchoolPeriodId: 'local',
    schoolPeriods: [{ id: 'local', schoolId: 'A' } as SchoolPeriod],
    changeSchoolForPeriod: async (_id, _schoolId, change) => void (await change?.('backend')),
    load: async () => {},
    refreshFriendTasks: async () => {},
  });
});

function open(query: string) {
  const invite = parseInviteUrl(query) as InviteLink;
  savePendingInvite(invite);
  render(<InviteDialog open invite={invite} onClose={() => {}} />, { wrapper: MemoryRouter });
}

test.each([
  ['friend=MMMMMM', 'Das ist dein eigener Freundecode.'],
  ['klasse=12B', 'Du bist bereits Mitglied dieser Klasse!'],
  ['klasse=12b&school=A', 'Du bist bereits Mitglied dieser Klasse!'],
])('the invite "%s" is explained and cannot be accepted', async (query, text) => {
  open(query);
  await screen.findByText(text);
  expect(screen.queryByText(/^(Freund anfragen|Klasse beitreten)$/)).toBeNull();
});

test('an invite with an unknown friend code is removed', async () => {
  open('friend=ABCDEF');
  await screen.findByText('Freundecode "ABCDEF" wurde nicht gefunden.');
  expect(readPendingInvite()).toBeNull();
});

test.each([
  ['Später', true],
  ['Nein, danke', false],
])('after "%s", the invite comes back at the next start: %s', async (button, comesBack) => {
  open('friend=PPPPPP');
  fireEvent.click(await screen.findByText(button));
  expect(readPendingInvite() !== null).toBe(comesBack);
});

test.each(['friend=PPPPPP', 'klasse=9b'])(
  'without an account, the invite "%s" leads to one and waits for it',
  (query) => {
    useAppStore.setState({ authUser: null, loginKnown: true });
    open(query);
    expect(screen.queryByRole('alert')).toBeNull();
    fireEvent.click(screen.getByText('Konto erstellen'));
    expect(readPendingInvite()).not.toBeNull();
  },
);

test.each(['friend=NNNNNN', 'klasse=9b'])(
  'without a connection, the invite "%s" is kept for the next start',
  async (query) => {
    open(query);
    const join = screen.queryByText('Klasse beitreten');
    if (join) {
      vi.mocked(joinOrCreateClassForPeriod).mockRejectedValueOnce(new TypeError('Failed to fetch'));
      fireEvent.click(join);
    }
    await screen.findByText(NO_CONNECTION);
    fireEvent.click(screen.getByText('Später'));
    expect(readPendingInvite()).not.toBeNull();
  },
);

test('before joining a class at another school, the pupil is asked whether to change the school', async () => {
  open('klasse=12b&school=B');
  await screen.findByText('Aktuell in Klasse F12b');
  fireEvent.click(screen.getByText('Klasse beitreten'));
  await answerQuestion('Abbrechen');
  expect(enterClassAtSchool).not.toHaveBeenCalled();

  fireEvent.click(await screen.findByText('Klasse beitreten'));
  await answerQuestion('Schule wechseln');
  await screen.findByText('Du bist jetzt in der 12b!');
  const entry = { gradeLevel: 12, letter: 'b', isRequest: false };
  expect(enterClassAtSchool).toHaveBeenCalledExactlyOnceWith('backend', 'B', entry);
  expect(readPendingInvite()).toBeNull();
});

test('who asks to be let into a class at another school is told that the present class is lost at once', async () => {
  vi.mocked(enterClassAtSchool).mockRejectedValueOnce(new Error('Ohne deinen Standort'));
  open('klasse=12b&school=B');
  fireEvent.click(await screen.findByText('Klasse beitreten'));
  await answerQuestion('Schule wechseln');
  fireEvent.click(await screen.findByText('Einlass anfragen'));
  await screen.findByText(/^Deine Klasse und Kurse verlässt du schon jetzt/);
  await answerQuestion('Schule wechseln');
  await screen.findByText(/^Anfrage an die 12b gestellt/);
  const entry = { gradeLevel: 12, letter: 'b', isRequest: true };
  expect(enterClassAtSchool).toHaveBeenLastCalledWith('backend', 'B', entry);
});

test('a pupil who cannot join a class because the location is unknown can ask for admission', async () => {
  vi.mocked(joinOrCreateClassForPeriod).mockRejectedValueOnce(new Error('Ohne deinen Standort'));
  open('klasse=9b&school=A');
  fireEvent.click(await screen.findByText('Klasse beitreten'));
  fireEvent.click(await screen.findByText('Einlass anfragen'));
  await screen.findByText(/^Anfrage an die 9b gestellt/);
  expect(requestClassAccess).toHaveBeenCalledWith('A', 9, 'b', undefined);
  expect(readPendingInvite()).toBeNull();
});

test('a pupil whom nobody in the class can let in yet can try to join again', async () => {
  const [refused, empty] = ['Ohne deinen Standort', 'In dieser Klasse ist noch niemand'];
  vi.mocked(joinOrCreateClassForPeriod).mockRejectedValueOnce(new Error(refused));
  vi.mocked(requestClassAccess).mockRejectedValueOnce(new Error(empty));
  open('klasse=9b&school=A');
  fireEvent.click(await screen.findByText('Klasse beitreten'));
  fireEvent.click(await screen.findByText('Einlass anfragen'));
  await screen.findByText(empty);
  expect(screen.queryByText('Einlass anfragen')).toBeNull();
  fireEvent.click(screen.getByText('Klasse beitreten'));
  await screen.findByText('Du bist jetzt in der 9b!');
});

test('the invite of a class that the pupil has asked for admission says so, and asks for nothing', async () => {
  useAppStore.setState({ requestedClass: '9b' });
  onTestFinished(() => useAppStore.setState({ requestedClass: null }));
  open('klasse=9B&school=A');
  await screen.findByText(/^Anfrage an die 9B gestellt/);
  expect(screen.queryByText('Klasse beitreten')).toBeNull();
});

test('an invite is kept for the next start when the request for admission was not sent', async () => {
  vi.mocked(joinOrCreateClassForPeriod).mockRejectedValueOnce(new Error('Ohne deinen Standort'));
  vi.mocked(requestClassAccess).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  open('klasse=9b&school=A');
  fireEvent.click(await screen.findByText('Klasse beitreten'));
  fireEvent.click(await screen.findByText('Einlass anfragen'));
  await screen.findByText(NO_CONNECTION);
  fireEvent.click(screen.getByText('Später'));
  expect(readPendingInvite()).not.toBeNull();
});

test.each([
  ['friend=ABCDEF', null, false],
  ['friend=ABCDEF', { needsParentConsent: true, allowed: false }, false],
  ['friend=ABCDEF', { needsParentConsent: true, allowed: true }, true],
  ['klasse=9b', null, true],
])('at the start, the invite "%s" with the consent %o opens: %s', (query, state, opens) => {
  consent.mockReturnValue(state);
  savePendingInvite(parseInviteUrl(query) as InviteLink);
  // An invite that has just arrived opens even without the parents' consent. This listener takes it
  // first, so that the hook finds only the stored copy, as at a later start.
  listenForInvites(() => {})();
  const { result } = renderHook(useWaitingInvite);
  expect(result.current[0] !== null).toBe(opens);
});

test("after the sign-in, a friend's invite says that the parents have to consent", () => {
  consent.mockReturnValue({ needsParentConsent: true, allowed: false });
  useAppStore.setState({ authUser: null, loginKnown: true });
  savePendingInvite(parseInviteUrl('friend=ABCDEF') as InviteLink);
  listenForInvites(() => {})();
  const { result } = renderHook(useWaitingInvite);
  expect(result.current[0]).toBeNull();
  act(() => useAppStore.setState({ authUser: { id: 'me' } }));
  expect(result.current[0]).not.toBeNull();
});

test.each([
  ['friend=PPPPPP', 'Freund anfragen'],
  ['klasse=9b', 'Klasse beitreten'],
])(
  'after a failure of the backend, the invite "%s" can be accepted again',
  async (query, accept) => {
    const failure = new Error('Das hat nicht geklappt. Versuche es später noch einmal.');
    const sendFriendRequest = vi.fn().mockRejectedValue(failure);
    useAppStore.setState({ sendFriendRequest });
    vi.mocked(joinOrCreateClassForPeriod).mockRejectedValueOnce(failure);
    open(query);
    fireEvent.click(await screen.findByText(accept));
    await screen.findByText(/^Das hat nicht geklappt/);
    screen.getByText(accept);
    fireEvent.click(screen.getByText('Später'));
    expect(readPendingInvite()).not.toBeNull();
  },
);
