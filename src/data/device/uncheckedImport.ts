import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const UNCHECKED_KEY = 'pultino:import_unchecked';

/** Whether this device holds imported records of which no account has said that it takes them. */
export function hasUncheckedImport(): boolean {
  return readStored(UNCHECKED_KEY) !== null;
}

export function noteUncheckedImport(isUnchecked: boolean): void {
  if (isUnchecked) writeStored(UNCHECKED_KEY, '1');
  else removeStored(UNCHECKED_KEY);
}
