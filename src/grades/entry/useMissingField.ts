import { type RefObject, useEffect, useRef } from 'react';

/** For the element of a field: brings it into view when the pupil saves without a choice there. */
export function useMissingField(isMissing: boolean): RefObject<HTMLDivElement | null> {
  const field = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (isMissing) field.current?.scrollIntoView?.({ block: 'center' });
  }, [isMissing]);
  return field;
}
