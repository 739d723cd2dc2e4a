import { newId } from '../base/newId.ts';
import { readStored, writeStored } from './deviceStorage.ts';

/** The key of a random value that changes with every write to the planner, in whichever tab. */
const WRITE_KEY = 'pultino:last_write';

let knownWrite = readStored(WRITE_KEY);
let hasMissedWrite = false;

export function noteOwnWrite(): void {
  hasMissedWrite ||= readStored(WRITE_KEY) !== knownWrite;
  const write = newId();
  if (writeStored(WRITE_KEY, write)) knownWrite = write;
}

/** Whether another tab has written to the planner since the last call. */
export function takeOtherTabsWrite(): boolean {
  const lastWrite = readStored(WRITE_KEY);
  const hasWritten = hasMissedWrite || lastWrite !== knownWrite;
  knownWrite = lastWrite;
  hasMissedWrite = false;
  return hasWritten;
}
