/** Whether the pupil or the device asks for reduced motion. */
export function isMotionReduced(): boolean {
  return (
    document.documentElement.dataset.anim === 'minimal' ||
    matchMedia('(prefers-reduced-motion: reduce)').matches
  );
}
