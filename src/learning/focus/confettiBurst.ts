import { between } from '#/shell/kit/confetti.ts';

const COLORS = ['#8747e1', '#cc56e6', '#f59e0b', '#22c55e', '#0ea5e9', '#ef4444'];
const FADE_MS = 1700;

type Piece = ReturnType<typeof createPiece>;

/** Throws pieces up from above the middle of the canvas; they fall and fade. */
export function confettiBurst(canvas: HTMLCanvasElement | null, count: number): void {
  const context = canvas?.getContext('2d');
  if (!canvas || !context) return;
  canvas.width = canvas.clientWidth;
  canvas.height = canvas.clientHeight;
  const { width, height } = canvas;
  const pieces = Array.from({ length: count }, () => createPiece(width, height));
  const start = performance.now();

  const drawFrame = () => {
    context.clearRect(0, 0, width, height);
    const opacity = 1 - (performance.now() - start) / FADE_MS;
    pieces.forEach(movePiece);
    const visible = pieces.filter(({ y }) => y <= height + 20);
    if (opacity <= 0 || visible.length === 0) return;
    context.globalAlpha = opacity;
    for (const piece of visible) drawPiece(context, piece);
    requestAnimationFrame(drawFrame);
  };
  requestAnimationFrame(drawFrame);
}

/** Speeds are per frame. */
function createPiece(width: number, height: number) {
  return {
    x: width / 2 + between(-80, 80),
    y: height * 0.34,
    speedX: between(-5, 5),
    speedY: between(-13, -3),
    gravity: between(0.3, 0.42),
    size: between(4, 9),
    angle: between(0, 2 * Math.PI),
    spin: between(-0.2, 0.2),
    color: COLORS[Math.floor(Math.random() * COLORS.length)],
  };
}

function movePiece(piece: Piece): void {
  piece.speedY += piece.gravity;
  piece.x += piece.speedX;
  piece.y += piece.speedY;
  piece.angle += piece.spin;
}

function drawPiece(context: CanvasRenderingContext2D, { x, y, angle, size, color }: Piece): void {
  context.translate(x, y);
  context.rotate(angle);
  context.fillStyle = color;
  context.fillRect(-size / 2, -size / 2, size, size * 0.62);
  context.resetTransform();
}
