import { useRef } from 'react';
import { formatGermanDecimal } from '#/data/base/german.ts';
import { useCountUp } from '../hooks/useCountUp.ts';

interface AnimatedNumberProps {
  to: number;
  /** Decimals. */
  digits?: number;
  prefix?: string;
  suffix?: string;
  /** In seconds. */
  duration?: number;
  className?: string;
  /** Shown when `to` is NaN. */
  fallback?: string;
}

/** A number that counts to each new value from the last one, at first from 0. */
export function AnimatedNumber({
  to,
  digits = 0,
  prefix = '',
  suffix = '',
  duration = 0.8,
  className,
  fallback = '–',
}: AnimatedNumberProps) {
  const element = useRef<HTMLSpanElement>(null);
  const format = (value: number) => prefix + formatGermanDecimal(value, digits) + suffix;

  useCountUp(to, duration * 1000, (value) => {
    const text = element.current?.firstChild;
    if (text) text.nodeValue = format(value);
  });

  return (
    <span ref={element} className={className}>
      {Number.isNaN(to) ? fallback : format(to)}
    </span>
  );
}
