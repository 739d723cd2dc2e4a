import { haptics } from '#/shell/touch/haptics.ts';

/** Vibrates when the work fails, and throws the error again for the screen. */
export async function withErrorHaptic<Result>(work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (error) {
    haptics.error();
    throw error;
  }
}
