import { useRef } from 'react';
import { formatGermanDecimal } from '#/data/base/german.ts';
import { useCountUp } from '../hooks/useCountUp.ts';

const DURATION_MS = 800;

interface AnimatedNumberProps {
  to: number;
  /** Decimals. */
  digits?: number;
  prefix?: string;
  className?: string;
  /** Shown when `to` is NaN. */
  fallback?: string;
}

/** A number that counts up to its value. */
export function AnimatedNumber({
  to,
  digits = 0,
  prefix = '',
  className,
  fallback = '–',
}: AnimatedNumberProps) {
  const element = useRef<HTMLSpanElement>(null);
  const format = (value: number) => prefix + formatGermanDecimal(value, digits);

  useCountUp(to, DURATION_MS, (value) => {
    const text = element.current?.firstChild;
    if (text) text.nodeValue = format(value);
  });

  return (
    <span ref={element} className={className}>
      {Number.isNaN(to) ? fallback : format(to)}
    </span>
  );
}
