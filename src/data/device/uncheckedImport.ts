import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const UNCHECKED_KEY = 'pultino:import_unchecked';

/** Whether imported records still have to be checked for ids that another account uses. */
export function hasUncheckedImport(): boolean {
  return readStored(UNCHECKED_KEY) !== null;
}

export function noteUncheckedImport(isUnchecked: boolean): void {
  if (isUnchecked) writeStored(UNCHECKED_KEY, '1');
  else removeStored(UNCHECKED_KEY);
}
