const CONFETTI_COLORS = [
  '#6366f1',
  '#8b5cf6',
  '#ec4899',
  '#f43f5e',
  '#f97316',
  '#f59e0b',
  '#10b981',
  '#14b8a6',
  '#06b6d4',
];

const PIECE_COUNT = 36;
const SHAPES = ['dot', 'rectangle', 'leaf'] as const;

export interface ConfettiPiece {
  color: string;
  shape: (typeof SHAPES)[number];
  /** 0 to 100 % of the width. */
  left: number;
  /** Travel in px. */
  x: number;
  y: number;
  rotation: number;
  delayMs: number;
}

export function createConfetti(): ConfettiPiece[] {
  return Array.from({ length: PIECE_COUNT }, (_, index) => ({
    color: CONFETTI_COLORS[index % CONFETTI_COLORS.length],
    shape: SHAPES[index % SHAPES.length],
    left: between(0, 100),
    x: between(-180, 180),
    y: between(220, 540),
    rotation: between(-360, 360),
    delayMs: between(0, 150),
  }));
}

export function between(min: number, max: number): number {
  return min + Math.random() * (max - min);
}
