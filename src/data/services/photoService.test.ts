import { expect, test, vi } from 'vitest';
import { storePicture } from './photoService.ts';

const upload = async () => ({ error: new TypeError('Failed to fetch') });

vi.mock('../clients/backend.ts', () => ({
  openBackend: async () => ({ storage: { from: () => ({ upload }) } }),
}));
vi.mock('../base/resizePicture.ts', () => ({ resizePicture: async (file: Blob) => file }));

test('a photo upload without a connection fails with a German message', async () => {
  const storing = storePicture({ refId: 'grade', refType: 'grade' }, new Blob(['abc']), 'mia');
  await expect(storing).rejects.toThrow('Upload fehlgeschlagen: Keine Verbindung.');
});
