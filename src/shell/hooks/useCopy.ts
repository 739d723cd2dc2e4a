import { copyText } from '#/data/device/clipboard.ts';
import { useFlash } from './useFlash.ts';

/** `copy` writes to the clipboard; after a success, `isCopied` is true for a moment. */
export function useCopy(copiedMs = 1800) {
  const [isCopied, showCopied] = useFlash(copiedMs);

  async function copy(text: string): Promise<void> {
    if (await copyText(text)) showCopied();
  }

  return { isCopied, copy };
}
