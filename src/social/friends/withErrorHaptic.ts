import { haptics } from '#/shell/touch/haptics.ts';

/** Lets the finger feel a failure, which then passes on to the screen. */
export async function withErrorHaptic<Result>(work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (error) {
    haptics.error();
    throw error;
  }
}
