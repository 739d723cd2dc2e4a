import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { ProfilePhotoPicker } from './ProfilePhotoPicker.tsx';
import { removeAvatar, uploadProfilePhoto } from './profilePhotoService.ts';

vi.mock('./profilePhotoService.ts');
vi.mock('./usePictureCrop.tsx', () => ({
  usePictureCrop: (onCropped: (jpeg: Blob) => void) => ({
    pick: () => onCropped(new Blob(['new'])),
  }),
}));

const offline = new TypeError('Failed to fetch');
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

function Picker() {
  const [photo, setPhoto] = useState<string | undefined>('/old.jpg');
  return <ProfilePhotoPicker value={photo} onChange={setPhoto} name="Lena" />;
}

test('the pupil reads that friends still see a removed or replaced photo, and can try again to remove it', async () => {
  const myProfile = { userId: 'me', displayName: 'Lena', friendCode: 'AAAAAA' };
  useAppStore.setState({
    authUser: { id: 'me' },
    myProfile: { ...myProfile, avatarUrl: '/old.jpg' },
    loadFriends: async () => useAppStore.setState({ myProfile }),
  });
  render(<Picker />);

  vi.mocked(uploadProfilePhoto).mockRejectedValueOnce(offline);
  press('Ändern');
  await screen.findByText(/^Deine Freunde sehen dieses Bild noch nicht\. Keine Verbindung/);

  vi.mocked(removeAvatar).mockRejectedValueOnce(offline).mockResolvedValue();
  press('Entfernen');
  await screen.findByText(/^Deine Freunde sehen dein Bild noch\. Keine Verbindung/);
  screen.getByRole('button', { name: 'Bild wählen' });

  press('Entfernen');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Entfernen' })).toBeNull());
  expect(screen.queryByRole('alert')).toBeNull();
});
