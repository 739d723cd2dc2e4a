import { useEffect, useState } from 'react';

/** Writes to the clipboard and says so for a moment. A refused clipboard changes nothing. */
export function useCopy(copiedMs = 1800) {
  const [isCopied, setIsCopied] = useState(false);
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setIsCopied(false), copiedMs);
    return () => clearTimeout(timer);
  }, [isCopied, copiedMs]);

  async function copy(text: string): Promise<void> {
    try {
      await navigator.clipboard.writeText(text);
      setIsCopied(true);
    } catch (error) {
      console.warn('copy error:', error);
    }
  }

  return { isCopied, copy };
}
