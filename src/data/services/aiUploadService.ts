import { readDataUrl } from '../base/dataUrl.ts';
import { resizePicture } from '../base/resizePicture.ts';

const MAX_EDGE = 1600;
const JPEG_QUALITY = 0.82;

/** A file in the format of the AI functions. */
export interface AiUpload {
  mime: 'image/jpeg' | 'application/pdf';
  /** Base64 without a prefix. */
  data: string;
}

/** Converts files in their order. Large pictures are made smaller, PDFs stay unchanged. */
export function filesToAiUploads(
  files: Blob[],
  maxEdge?: number,
  quality?: number,
): Promise<AiUpload[]> {
  return Promise.all(files.map((file) => fileToAiUpload(file, maxEdge, quality)));
}

async function fileToAiUpload(file: Blob, maxEdge?: number, quality?: number): Promise<AiUpload> {
  if (file.type !== 'application/pdf') return downscaleImageForAi(file, maxEdge, quality);
  return { mime: 'application/pdf', data: await fileToBase64(file) };
}

async function downscaleImageForAi(
  file: Blob,
  maxEdge = MAX_EDGE,
  quality = JPEG_QUALITY,
): Promise<AiUpload> {
  const picture = await resizePicture(file, maxEdge, quality);
  return { mime: 'image/jpeg', data: await fileToBase64(picture) };
}

export async function fileToBase64(file: Blob): Promise<string> {
  return (await readDataUrl(file)).split(',')[1] ?? '';
}
