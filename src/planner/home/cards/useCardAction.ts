import { useAction } from '#/shell/hooks/useAction.ts';

/** Runs the actions of a card's buttons, and logs a failure with `logLabel` in front. */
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
