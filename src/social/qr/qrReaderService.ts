import { decodeQR } from 'qr/decode.js';
import { readDataUrl } from '#/data/base/dataUrl.ts';

/** Phone cameras take larger photos than a canvas on iOS or the decoder accepts. */
const MAX_EDGE_PX = 2400;

/** Reads the video's frames until one contains a code. Returns a function that stops this. */
export function watchForQrCode(
  video: HTMLVideoElement,
  onText: (text: string) => void,
): () => void {
  const canvas = document.createElement('canvas');
  let frame = requestAnimationFrame(look);

  // The next frame is only requested after decoding this one, so a slow device skips frames.
  function look() {
    const hasFrame = video.readyState >= video.HAVE_CURRENT_DATA && video.videoWidth > 0;
    const text = hasFrame ? readFrame() : null;
    if (text) onText(text);
    else frame = requestAnimationFrame(look);
  }

  function readFrame(): string | null {
    try {
      return decodePixels(pixelsOf(video, video.videoWidth, video.videoHeight, canvas));
    } catch (error) {
      console.warn('QR-Scan: Bild uebersprungen', error);
      return null;
    }
  }

  return () => cancelAnimationFrame(frame);
}

export async function readQrCodeFromFile(file: Blob): Promise<string> {
  const picture = new Image();
  picture.src = await readDataUrl(file).catch(() => fail('Fehler beim Lesen der Datei.'));
  await picture.decode().catch(() => fail('Bild konnte nicht verarbeitet werden.'));

  const canvas = document.createElement('canvas');
  const pixels = pixelsOf(picture, picture.naturalWidth, picture.naturalHeight, canvas);
  return (
    decodePixels(pixels, { effort: Number.POSITIVE_INFINITY, timeLimit: 2000 }) ??
    fail('Kein QR-Code auf diesem Foto erkannt. Bitte achte auf gute Beleuchtung.')
  );
}

/** One attempt is enough: `decodeQR` also finds light codes on a dark background. */
function decodePixels(pixels: ImageData, options?: Parameters<typeof decodeQR>[1]): string | null {
  try {
    return decodeQR(pixels, options);
  } catch {
    return null;
  }
}

function pixelsOf(
  source: CanvasImageSource,
  width: number,
  height: number,
  canvas: HTMLCanvasElement,
): ImageData {
  const scale = Math.min(1, MAX_EDGE_PX / Math.max(width, height));
  canvas.width = Math.round(width * scale);
  canvas.height = Math.round(height * scale);
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) return fail('Bild konnte nicht verarbeitet werden.');
  context.drawImage(source, 0, 0, canvas.width, canvas.height);
  return context.getImageData(0, 0, canvas.width, canvas.height);
}

function fail(message: string): never {
  throw new Error(message);
}
