import { isIos, nativePlugin } from '#/data/device/platform.ts';

/** "local" uses the iPad's plugin: text recognition for photos, pencil surface for handwriting. */
export type CaptureMode = 'cloud' | 'local';

/** In viewport pixels. */
export interface PaperRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

export type PencilAction = 'pen' | 'eraser' | 'undo' | 'clear';

interface PencilAnswer {
  available: boolean;
  reason?: string;
}

interface LocalOcrPlugin {
  recognize(image: {
    imageBase64: string;
    languages: string[];
  }): Promise<{ lines: { text: string }[] }>;
  understandHomework(page: {
    text: string;
    subjects: string[];
    today: string;
    mode: string;
  }): Promise<unknown>;
  beginInlineHandwriting(paper: PaperRect & { dark: boolean }): Promise<PencilAnswer>;
  moveInlineHandwriting(paper: PaperRect): Promise<void>;
  removeInlineHandwriting(): Promise<void>;
  finishInlineHandwriting(): Promise<PencilAnswer & { imageBase64?: string }>;
  controlInlineHandwriting(control: { action: PencilAction }): Promise<PencilAnswer>;
}

export function isLocalOcrAvailable(): boolean {
  return isIos() && nativePlugin('LocalOcr') !== null;
}

export function requireLocalOcr(): LocalOcrPlugin {
  const plugin = isIos() && nativePlugin<LocalOcrPlugin>('LocalOcr');
  if (plugin) return plugin;
  throw new Error(
    'Die lokale Texterkennung ist nur in der aktuellen iPad-App verfügbar. Bitte installiere die neue iPad-Version.',
  );
}
