/** The picture as a JPEG, made smaller until its longest edge fits, upright as it was taken. */
export async function resizePicture(file: Blob, maxEdge: number, quality: number): Promise<Blob> {
  const picture = await readPicture(file);
  try {
    const scale = Math.min(1, maxEdge / Math.max(picture.width, picture.height));
    const canvas = document.createElement('canvas');
    canvas.width = Math.max(1, Math.round(picture.width * scale));
    canvas.height = Math.max(1, Math.round(picture.height * scale));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('Das Bild lässt sich hier nicht verkleinern.');

    // A JPEG has no transparency: without this, clear areas turn black.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    return await jpegOf(canvas, quality);
  } finally {
    picture.close();
  }
}

async function readPicture(file: Blob): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(file);
  } catch (cause) {
    throw new Error('Das Bild lässt sich nicht lesen. Versuch es als JPEG oder PNG.', { cause });
  }
}

function jpegOf(canvas: HTMLCanvasElement, quality: number): Promise<Blob> {
  return new Promise((resolve, reject) => {
    canvas.toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error('Das Bild ist zu groß.'))),
      'image/jpeg',
      quality,
    );
  });
}
