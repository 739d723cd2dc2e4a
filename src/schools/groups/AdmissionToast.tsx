import { useEffect, useRef } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useFlash } from '#/shell/hooks/useFlash.ts';
import { Toast } from '#/shell/kit/Toast.tsx';

const TOAST_MS = 8000;

/** Tells a pupil who has asked to join a class that it has let them in. */
export function AdmissionToast() {
  const className = useAppStore((state) => state.myKlasseName);
  const requestedClass = useAppStore((state) => state.requestedClass);
  const lastRequested = useRef(requestedClass);
  const [isShown, show] = useFlash(TOAST_MS);

  useEffect(() => {
    // The request also disappears when another school year with another class is opened.
    if (lastRequested.current && !requestedClass && className === lastRequested.current) show();
    lastRequested.current = requestedClass;
  }, [requestedClass, className, show]);

  return isShown && <Toast>Du bist jetzt in der {className}</Toast>;
}
