import { encodeQR } from 'qr';

/** A QR code. Its unit is the module, one of the small squares. */
export interface QrLayout {
  /** Modules per side. */
  count: number;
  /** The dark modules, without the eyes and the centre. */
  dots: [row: number, column: number][];
  /** The top-left corners of the three large corner marks. */
  eyes: [row: number, column: number][];
  /** Modules per side of the empty square in the middle. */
  centreCount: number;
}

export const EYE_MODULES = 7;

/** A smaller code cannot be read without its centre. */
const MIN_VERSION = 3;
const MIN_VERSION_MODULES = 29;

/** Null for a text that no code can hold. */
export function qrLayout(value: string): QrLayout | null {
  const matrix = qrMatrix(value);
  if (!matrix) return null;

  const count = matrix.length;
  const far = count - EYE_MODULES;
  const [low, high] = [Math.floor(0.36 * count), Math.ceil(0.64 * count)];
  const isCentral = (index: number) => low <= index && index <= high;
  const isLeftOut = (row: number, column: number) =>
    (row < EYE_MODULES && (column < EYE_MODULES || column >= far)) ||
    (row >= far && column < EYE_MODULES) ||
    (isCentral(row) && isCentral(column));

  return {
    count,
    dots: matrix.flatMap((modules, row) =>
      modules.flatMap((isDark, column): QrLayout['dots'] =>
        isDark && !isLeftOut(row, column) ? [[row, column]] : [],
      ),
    ),
    eyes: [
      [0, 0],
      [0, far],
      [far, 0],
    ],
    centreCount: high - low + 1,
  };
}

/** The round badge in the centre of a code that is `size` pixels wide, and its ring. */
export function qrBadgePx(layout: QrLayout, size: number): { diameter: number; ring: number } {
  const ring = 2 + Number(size >= 100) + Number(size >= 160);
  const room = Math.floor((layout.centreCount * size) / layout.count - 2 * ring - 1);
  return { ring, diameter: Math.max(14, Math.min(Math.round(0.24 * size), room)) };
}

function qrMatrix(value: string): boolean[][] | null {
  // The encoder requires a border.
  const encode = (version?: number) =>
    encodeQR(value, 'raw', { ecc: 'high', border: 1, version })
      .slice(1, -1)
      .map((row) => row.slice(1, -1));
  try {
    const smallest = encode();
    return smallest.length >= MIN_VERSION_MODULES ? smallest : encode(MIN_VERSION);
  } catch (error) {
    console.warn('qrMatrix error:', error);
    return null;
  }
}
