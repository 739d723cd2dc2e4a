import type { PictureSquare } from './avatarCrop.ts';

/** Edge in pixels. */
const AVATAR_SIZE = 256;
const AVATAR_JPEG_QUALITY = 0.82;

/** Returns the square of the picture as the small JPEG that other pupils see. */
export async function cropPicture(picture: HTMLImageElement, square: PictureSquare): Promise<Blob> {
  const canvas = document.createElement('canvas');
  canvas.width = AVATAR_SIZE;
  canvas.height = AVATAR_SIZE;
  const context = canvas.getContext('2d');
  if (context) {
    // A JPEG has no transparency: without this, transparent areas turn black.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, AVATAR_SIZE, AVATAR_SIZE);
    context.imageSmoothingQuality = 'high';
    const { left, top, edge } = square;
    context.drawImage(picture, left, top, edge, edge, 0, 0, AVATAR_SIZE, AVATAR_SIZE);
  }
  const jpeg = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, 'image/jpeg', AVATAR_JPEG_QUALITY),
  );
  if (!jpeg) throw new Error('Zuschneiden fehlgeschlagen');
  return jpeg;
}
