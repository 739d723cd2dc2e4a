import { type RefObject, useEffect, useState } from 'react';

/** True from the moment that the element is less than `distance` away from the viewport. */
export function useIsNear(element: RefObject<HTMLElement | null>, distance = '150%'): boolean {
  const [isNear, setIsNear] = useState(false);

  useEffect(() => {
    if (isNear || !element.current) return;
    const observer = new IntersectionObserver(
      (entries) => setIsNear(entries.some((entry) => entry.isIntersecting)),
      // Percentages are of the viewport's height.
      { rootMargin: `${distance} 0px` },
    );
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element, distance, isNear]);

  return isNear;
}
