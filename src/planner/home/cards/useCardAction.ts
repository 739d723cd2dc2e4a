import { useAction } from '#/shell/hooks/useAction.ts';

/** Runs one of a card's actions at a time, and logs a failure with `logLabel` in front. */
export function useCardAction(logLabel: string) {
  return useAction(async (action: () => Promise<void>) => {
    try {
      await action();
    } catch (error) {
      console.warn(logLabel, error);
      throw error;
    }
  });
}
