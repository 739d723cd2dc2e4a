import {
  type PaperRect,
  type PencilAction,
  requireLocalOcr,
} from '../recognition/localOcrPlugin.ts';

export const BEGIN_FAILED = 'Die Apple-Pencil-Fläche konnte nicht vorbereitet werden.';
export const TOOL_FAILED = 'Das Werkzeug konnte nicht benutzt werden.';

export async function beginPencilSurface(rect: PaperRect): Promise<void> {
  const dark = document.documentElement.dataset.mode === 'dark';
  const { available, reason } = await requireLocalOcr().beginInlineHandwriting({ ...rect, dark });
  if (!available) throw new Error(reason || BEGIN_FAILED);
}

/** Only logs a failure: the next move corrects the position. */
export async function movePencilSurface(rect: PaperRect): Promise<void> {
  try {
    await requireLocalOcr().moveInlineHandwriting(rect);
  } catch (error) {
    console.warn('movePencilSurface error:', error);
  }
}

export async function removePencilSurface(): Promise<void> {
  try {
    await requireLocalOcr().removeInlineHandwriting();
  } catch (error) {
    console.warn('removePencilSurface error:', error);
  }
}

export async function controlPencilSurface(action: PencilAction): Promise<void> {
  const { available, reason } = await requireLocalOcr().controlInlineHandwriting({ action });
  if (!available) throw new Error(reason || TOOL_FAILED);
}

export async function finishPencilSurface(): Promise<File> {
  const { available, imageBase64, reason } = await requireLocalOcr().finishInlineHandwriting();
  if (!available || !imageBase64)
    throw new Error(reason || 'Das Blatt konnte nicht gelesen werden.');
  const bytes = Uint8Array.from(atob(imageBase64), (char) => char.charCodeAt(0));
  return new File([bytes], 'blatt.png', { type: 'image/png' });
}
