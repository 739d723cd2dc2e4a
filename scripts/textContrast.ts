import type { Page } from 'playwright-core';
import { contrastRatio, mixRgb, type Rgb } from '../src/shell/appearance/cardContrast.ts';

const TEXT = 4.5;
const LARGE_TEXT = 3;

interface PaintedText {
  text: string;
  color: Rgb;
  /** The opacity of the text's colour, multiplied by that of all elements around the text. */
  opacity: number;
  isLarge: boolean;
  /** The colours behind both ends and the middle of the text's first line, where visible. */
  grounds: Rgb[];
}

/**
 * The visible texts of `main` that are hard to read. Their background is read from a picture of the
 * page without letters, which includes glows, gradients and glass: axe skips text on those.
 */
export async function findWeakTexts(page: Page): Promise<{ measured: number; weak: string[] }> {
  const style = '* { -webkit-text-fill-color: transparent; text-decoration: none !important }';
  const picture = await page.screenshot({ style, animations: 'disabled' });
  const texts = await page.evaluate(readTexts, picture.toString('base64'));

  const weak = texts.flatMap(({ text, color, opacity, isLarge, grounds }) => {
    const ratios = grounds.map((ground) => contrastRatio(mixRgb(color, ground, opacity), ground));
    const ratio = Math.min(...ratios);
    return ratio < (isLarge ? LARGE_TEXT : TEXT) ? [`"${text}" has ${ratio.toFixed(2)}`] : [];
  });
  return { measured: texts.length, weak };
}

/** Runs in the page; it can use nothing from outside. */
async function readTexts(pictureBase64: string): Promise<PaintedText[]> {
  const bytes = Uint8Array.from(atob(pictureBase64), (character) => character.charCodeAt(0));
  const bitmap = await createImageBitmap(new Blob([bytes]));
  const picture = canvasOf(bitmap.width, bitmap.height);
  picture.drawImage(bitmap, 0, 0);

  // Disabled controls are pale on purpose.
  const elements = document.querySelectorAll('main *:not(option, :disabled, [aria-disabled] *)');
  return [...elements].flatMap((element) =>
    [...element.childNodes]
      .filter((node) => node instanceof Text)
      .flatMap((node) => read(node, element)),
  );

  function read(node: Text, element: Element): PaintedText[] {
    const range = new Range();
    range.selectNode(node);
    const line = range.getClientRects()[0];
    if (!line || node.data.trim() === '') return [];

    const y = line.top + line.height / 2;
    const grounds = [line.left + 1, line.left + line.width / 2, line.right - 1]
      // Leaves out hidden places, such as the end of a row that scrolls sideways.
      .filter((x) => document.elementsFromPoint(x, y).includes(element))
      .map((x) => [...picture.getImageData(x, y, 1, 1).data.slice(0, 3)] as Rgb);
    if (grounds.length === 0) return [];

    const style = getComputedStyle(element);
    const dot = canvasOf(1, 1);
    dot.fillStyle = style.color;
    dot.fillRect(0, 0, 1, 1);
    const [red, green, blue, alpha] = dot.getImageData(0, 0, 1, 1).data;
    const largeFromPx = Number(style.fontWeight) >= 700 ? 18.66 : 24;
    return [
      {
        text: node.data.trim(),
        color: [red, green, blue],
        opacity: (alpha / 255) * opacityOf(element),
        isLarge: Number.parseFloat(style.fontSize) >= largeFromPx,
        grounds,
      },
    ];
  }

  function opacityOf(element: Element | null): number {
    return element
      ? Number(getComputedStyle(element).opacity) * opacityOf(element.parentElement)
      : 1;
  }

  function canvasOf(width: number, height: number): OffscreenCanvasRenderingContext2D {
    const canvas = new OffscreenCanvas(width, height).getContext('2d', {
      willReadFrequently: true,
    });
    if (!canvas) throw new Error('No canvas');
    return canvas;
  }
}
