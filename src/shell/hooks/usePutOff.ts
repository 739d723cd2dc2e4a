import { useState } from 'react';
import { sessionStore } from '#/data/device/deviceStorage.ts';

/** Whether the pupil has put off a prompt in this tab, and the function that puts it off. */
export function usePutOff(key: string): [boolean, () => void] {
  const [isPutOff, setIsPutOff] = useState(() => sessionStore.readStored(key) === '1');

  function putOff() {
    sessionStore.writeStored(key, '1');
    setIsPutOff(true);
  }
  return [isPutOff, putOff];
}
