import { useState } from 'react';
import { sessionStore } from '#/data/device/deviceStorage.ts';

/** Whether the pupil has put something off in this tab, and the function that does so. */
export function usePutOff(key: string): [boolean, () => void] {
  const [isPutOff, setIsPutOff] = useState(() => sessionStore.readStored(key) === '1');

  function putOff() {
    sessionStore.writeStored(key, '1');
    setIsPutOff(true);
  }
  return [isPutOff, putOff];
}
