import { fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { FriendStudySessionDialog } from './FriendStudySessionDialog.tsx';
import { sendNudge } from './presenceService.ts';

vi.mock('./presenceService.ts', () => ({ sendNudge: vi.fn() }));

function open(startedAt: number) {
  const presence = { userId: 'emma', mode: 'timer' as const, startedAt, lastSeenAt: 0 };
  render(
    <MemoryRouter>
      <FriendStudySessionDialog
        friend={demoFriends()[0]}
        presence={presence}
        now={3_600_000}
        streak={1}
        onClose={() => {}}
      />
    </MemoryRouter>,
  );
}

test.each([
  [1000, '59Min.:59Sek.'],
  [0, '1Std.:00Min.:00Sek.'],
  [4_000_000, '00Min.:00Sek.'],
  [Number.NaN, '00Min.:00Sek.'],
])('3,600,000 ms after the epoch, a session that began at %d ms shows %s', (startedAt, clock) => {
  open(startedAt);
  expect(screen.getByRole('timer').textContent).toBe(clock);
});

test('a nudge that reached no device can be repeated, a delivered nudge cannot', async () => {
  open(0);
  vi.mocked(sendNudge).mockResolvedValueOnce({ delivered: 0 }).mockResolvedValue({ delivered: 1 });
  fireEvent.click(screen.getByText('Lernruf senden'));
  await screen.findByText(/^Gerade kein Gerät erreichbar/);
  fireEvent.click(screen.getByText('Nochmal versuchen'));
  const sent = await screen.findByRole('button', { name: 'Lernruf gesendet' });
  expect(sent).toHaveProperty('disabled', true);
});
