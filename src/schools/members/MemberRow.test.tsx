import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sendNudge } from '#/social/presence/presenceService.ts';
import { type MemberPanel, MemberRow } from './MemberRow.tsx';

vi.mock('#/social/presence/presenceService.ts');

const [friend] = demoFriends();
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const field = () => screen.getByRole<HTMLInputElement>('textbox', { name: /^Nachricht/ });

function Row() {
  const [panel, setPanel] = useState<MemberPanel>();
  return (
    <MemberRow
      member={friend}
      groupId="class"
      isBlocked={false}
      isNudgeable
      action={{ run: async () => {}, busyId: null }}
      isOpen={(other) => other === panel}
      setOpen={(other, isOpen) => setPanel(isOpen ? other : undefined)}
      onToggleBlock={async () => {}}
      onReported={() => {}}
    >
      {null}
    </MemberRow>
  );
}

test('the message of a nudge is kept until it arrives', async () => {
  vi.mocked(sendNudge)
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce({ delivered: 1 });
  useAppStore.setState({ friends: [friend] });
  render(<Row />);
  press('Anstupsen');
  fireEvent.change(field(), { target: { value: 'Lernen wir?' } });
  press('Senden');
  await screen.findByRole('button', { name: 'Fehler' });

  press('Fehler');
  expect(field().value).toBe('Lernen wir?');
  press('Senden');
  await screen.findByRole('button', { name: 'Angestupst!' });
  press('Angestupst!');
  await waitFor(() => expect(field().value).toBe(''));
});
