import { fireEvent, render, screen } from '@testing-library/react';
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

test('a public photo stays in sight until it has been removed or replaced for friends, too', async () => {
  useAppStore.setState({ authUser: { id: 'me' }, loadFriends: async () => {} });
  render(<Picker />);

  vi.mocked(removeAvatar).mockRejectedValueOnce(offline);
  press('Entfernen');
  await screen.findByText(/^Keine Verbindung/);
  screen.getByRole('button', { name: 'Ändern' });

  vi.mocked(uploadProfilePhoto).mockRejectedValueOnce(offline);
  press('Ändern');
  await screen.findByText(/^Deine Freunde sehen dieses Bild noch nicht\. Keine Verbindung/);

  press('Entfernen');
  await screen.findByRole('button', { name: 'Bild wählen' });
  expect(screen.queryByRole('alert')).toBeNull();
});
