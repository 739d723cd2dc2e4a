import { expect, test, vi } from 'vitest';
import { cropToScanZones } from './cropService.ts';

test.each([
  ['draw', null],
  [
    'encode',
    { fillRect() {}, scale() {}, translate() {}, save() {}, drawImage() {}, restore() {} },
  ],
])(
  'a photo that the device cannot %s causes an error, and is not passed on uncropped',
  async (_step, context) => {
    vi.stubGlobal('createImageBitmap', async () => ({ width: 4, height: 2, close() {} }));
    const canvas = {
      getContext: () => context,
      toBlob: (take: (blob: null) => void) => take(null),
    };
    vi.stubGlobal('document', { createElement: () => canvas });
    await expect(cropToScanZones(new File([], 'seite.jpg'), [])).rejects.toThrow('cropped');
  },
);
