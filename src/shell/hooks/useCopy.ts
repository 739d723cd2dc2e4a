import { copyText } from '#/data/device/clipboard.ts';
import { useFlash } from './useFlash.ts';

/** Writes to the clipboard and says so for a moment. A refused clipboard changes nothing. */
export function useCopy(copiedMs = 1800) {
  const [isCopied, showCopied] = useFlash(copiedMs);

  async function copy(text: string): Promise<void> {
    if (await copyText(text)) showCopied();
  }

  return { isCopied, copy };
}
