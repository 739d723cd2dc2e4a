/** Whether the pupil or the device asks for an app that stands still. */
export function isMotionReduced(): boolean {
  return (
    document.documentElement.dataset.anim === 'minimal' ||
    matchMedia('(prefers-reduced-motion: reduce)').matches
  );
}
