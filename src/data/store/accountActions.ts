import type { GetState, SetState } from './types.ts';

export type AccountActions = ReturnType<typeof createAccountActions>;

export function createAccountActions(_set: SetState, _get: GetState) {
  return {};
}
