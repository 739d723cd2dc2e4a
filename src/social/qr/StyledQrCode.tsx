import { type ReactNode, useMemo } from 'react';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EYE_MODULES, type QrLayout, qrBadgePx, qrLayout } from './qrLayout.ts';

interface StyledQrCodeProps {
  value: string;
  /** Edge of the code in pixels, without its frame. */
  size?: number;
  avatarUrl?: string;
  avatarName?: string;
  /** Shown in the centre when there is no avatar. */
  icon?: ReactNode;
  /** Dark on light in every theme, as scanners expect it. */
  fgColor?: string;
  bgColor?: string;
  className?: string;
}

export function StyledQrCode(props: StyledQrCodeProps) {
  const { value, size = 240, fgColor = '#18181b', bgColor = '#ffffff', className } = props;
  const layout = useMemo(() => qrLayout(value), [value]);
  const dots = useMemo(() => layout && dotsPath(layout), [layout]);
  if (!layout || !dots) {
    return (
      <div className="well small grid place-items-center" style={{ width: size, height: size }}>
        QR-Code Fehler
      </div>
    );
  }

  const { diameter } = qrBadgePx(layout, size);
  return (
    <div
      className={classNames('relative grid w-fit place-items-center rounded-lg p-5', className)}
      style={{ background: bgColor }}
    >
      <svg
        role="img"
        aria-label="QR-Code"
        viewBox={`0 0 ${layout.count} ${layout.count}`}
        style={{ width: size, height: size, color: fgColor }}
      >
        {layout.eyes.map(([row, column]) => (
          <Eye key={`${row} ${column}`} x={column} y={row} />
        ))}
        <path d={dots} fill="currentColor" stroke="none" />
      </svg>
      <span
        className="absolute grid place-items-center overflow-hidden rounded-full bg-accent font-bold text-on-accent"
        style={{ width: diameter, height: diameter, fontSize: 0.4 * diameter }}
        aria-hidden="true"
      >
        <Centre {...props} />
      </span>
    </div>
  );
}

function Eye({ x, y }: { x: number; y: number }) {
  const ring = { x: x + 0.5, y: y + 0.5, width: 6, height: 6, rx: 0.28 * EYE_MODULES };
  const square = { x: x + 2, y: y + 2, width: 3, height: 3, rx: 0.38 * 3 };
  return (
    <>
      <rect {...ring} fill="none" stroke="currentColor" strokeWidth={0.95} />
      <rect {...square} fill="currentColor" stroke="none" />
    </>
  );
}

function Centre({ avatarName, avatarUrl, icon }: StyledQrCodeProps) {
  if (!avatarName && !avatarUrl) return icon ?? 'p';
  return <Avatar name={avatarName ?? 'Ich'} avatarUrl={avatarUrl} className="size-full" />;
}

/** One path for all the rounded squares, in place of a thousand elements. */
function dotsPath({ dots }: QrLayout): string {
  const corner = 'a.3.3 0 0 1';
  const square = `m.3 0h.4${corner} .3.3v.4${corner}-.3.3h-.4${corner}-.3-.3v-.4${corner} .3-.3z`;
  return dots.map(([row, column]) => `M${column} ${row}${square}`).join('');
}
