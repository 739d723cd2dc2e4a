/** A text area's `ref`, in place of `field-sizing: content`, which Safari lacks before 26.2. */
export function growWithText(field: HTMLTextAreaElement): (() => void) | undefined {
  if (CSS.supports('field-sizing', 'content')) return;

  function fit() {
    field.style.height = 'auto';
    const borders = field.offsetHeight - field.clientHeight;
    field.style.height = `${field.scrollHeight + borders}px`;
  }
  // Also called when a hidden field appears and when a turned device makes it narrower.
  const sizes = new ResizeObserver(fit);
  sizes.observe(field);
  field.addEventListener('input', fit);
  return () => {
    sizes.disconnect();
    field.removeEventListener('input', fit);
  };
}
