type Drawable = ImageBitmap | HTMLCanvasElement;

/** The picture as an upright JPEG whose longest edge has at most `maxEdge` pixels. */
export async function resizePicture(file: Blob, maxEdge: number, quality: number): Promise<Blob> {
  const picture = await readPicture(file);
  try {
    const scale = Math.min(1, maxEdge / Math.max(picture.width, picture.height));
    const width = Math.max(1, Math.round(picture.width * scale));
    const height = Math.max(1, Math.round(picture.height * scale));
    const { canvas, context } = createCanvas(width, height);

    // A JPEG has no transparency: without this, clear areas turn black.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, width, height);
    context.drawImage(halvedTowards(picture, width), 0, 0, width, height);
    return await jpegOf(canvas, quality);
  } finally {
    picture.close();
  }
}

/**
 * Halves the picture repeatedly: some browsers skip pixels, and so lose thin strokes, when a
 * picture shrinks by more than half in one step.
 */
function halvedTowards(picture: Drawable, width: number): Drawable {
  if (picture.width / 2 <= width) return picture;
  const { canvas, context } = createCanvas(
    Math.round(picture.width / 2),
    Math.round(picture.height / 2),
  );
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return halvedTowards(canvas, width);
}

function createCanvas(width: number, height: number) {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Bild konnte nicht verarbeitet werden.');
  context.imageSmoothingQuality = 'high';
  return { canvas, context };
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
