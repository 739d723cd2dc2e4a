const FALLBACK_CHARACTER_PX = 9;

let canvas: CanvasRenderingContext2D | null | undefined;

export function measureTextWidth(text: string, font: string): number {
  if (!text) return 0;
  canvas ??= document.createElement('canvas').getContext('2d');
  if (!canvas) return text.length * FALLBACK_CHARACTER_PX;
  canvas.font = font;
  return canvas.measureText(text.replaceAll(' ', '\u00a0')).width;
}

/** Read from the element, because the pupil can change the size of all text. */
export function fontOf(element: Element): string {
  const { fontWeight, fontSize, fontFamily } = getComputedStyle(element);
  return `${fontWeight} ${fontSize} ${fontFamily}`;
}
