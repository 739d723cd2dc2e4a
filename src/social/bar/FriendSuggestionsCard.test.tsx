import { act, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { fetchFriendSuggestions } from '#/data/services/groupMemberService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FriendSuggestionsCard } from './FriendSuggestionsCard.tsx';

vi.mock('#/data/services/groupMemberService.ts');

test('suggestions that could not be loaded are requested again when the network returns', async () => {
  vi.mocked(fetchFriendSuggestions)
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue([]);
  useAppStore.setState({ authUser: { id: 'me' } });
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  render(<FriendSuggestionsCard />, { wrapper: MemoryRouter });
  await screen.findByText('Die Vorschläge konnten nicht geladen werden.');
  expect(screen.queryByText(/^Noch keine Vorschläge/)).toBeNull();

  online.mockReturnValue(true);
  act(() => void window.dispatchEvent(new Event('online')));
  await screen.findByText(/^Noch keine Vorschläge/);
});
