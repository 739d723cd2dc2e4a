import { type ReactNode, useId } from 'react';
import { now } from '#/data/base/clock.ts';
import { WEEKDAY_NAMES } from '#/data/base/dates.ts';
import './brandIcons.css';

const REMINDER_DOTS = [
  { y: 50, top: '#3DA2FF', bottom: '#0066EB' },
  { y: 96, top: '#FF5E55', bottom: '#E6261B' },
  { y: 142, top: '#FFB340', bottom: '#F07D00' },
];

interface BrandIconProps {
  size?: number;
}

export function AppleCalendarIcon({ size }: BrandIconProps) {
  const today = new Date(now());
  return (
    <BrandTile size={size}>
      <text x="96" y="54" fontSize="26" fontWeight="700" fill="#FF3B30">
        {WEEKDAY_NAMES[today.getDay()].toUpperCase()}
      </text>
      <text x="96" y="150" fontSize="90" fontWeight="300" fill="#1C1C1E">
        {today.getDate()}
      </text>
    </BrandTile>
  );
}

export function AppleRemindersIcon({ size }: BrandIconProps) {
  const id = useId();
  return (
    <BrandTile size={size}>
      {REMINDER_DOTS.map(({ y, top, bottom }) => (
        <g key={y}>
          <linearGradient id={id + y} x2="0" y2="1">
            <stop stopColor={top} />
            <stop offset="1" stopColor={bottom} />
          </linearGradient>
          <circle cx="46" cy={y} r="19" fill={bottom} opacity="0.18" />
          <circle cx="46" cy={y} r="12" fill={`url(#${id + y})`} />
          <rect x="78" y={y - 3} width="86" height="6" rx="3" fill="#C7C7CC" />
        </g>
      ))}
    </BrandTile>
  );
}

export function GoogleCalendarIcon({ size }: BrandIconProps) {
  return (
    <BrandTile size={size}>
      <g transform="translate(15.36 15.36) scale(0.84)">
        <path d="M12 28a16 16 0 0 1 16-16h112v40H52v88H12z" fill="#4285F4" />
        <path d="M140 12h24a16 16 0 0 1 16 16v24h-40z" fill="#1967D2" />
        <path d="M140 52h40v88h-40z" fill="#FBBC04" />
        <path d="M52 140h88v40H52z" fill="#34A853" />
        <path d="M12 140h40v40H28a16 16 0 0 1-16-16z" fill="#188038" />
        <path d="M140 140h40l-40 40z" fill="#EA4335" />
        <text x="96" y="118" fontSize="62" fontWeight="600" fill="#1A73E8">
          31
        </text>
      </g>
    </BrandTile>
  );
}

export function GoogleTasksIcon({ size }: BrandIconProps) {
  const id = useId();
  return (
    <BrandTile size={size}>
      <linearGradient id={`${id}base`} x2="1" y2="1">
        <stop stopColor="#2575FC" />
        <stop offset="1" stopColor="#1A73E8" />
      </linearGradient>
      <radialGradient id={`${id}light`} cx="85%" cy="85%" r="65%">
        <stop stopColor="#B3B5FF" />
        <stop offset="0.6" stopColor="#809CFF" stopOpacity="0.8" />
        <stop offset="1" stopColor="#1A73E8" stopOpacity="0" />
      </radialGradient>
      <rect width="192" height="192" fill={`url(#${id}base)`} />
      <rect width="192" height="192" fill={`url(#${id}light)`} />
      <path
        d="M52 98 84 130 140 68"
        fill="none"
        stroke="#fff"
        strokeWidth="18"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </BrandTile>
  );
}

function BrandTile({ size = 44, children }: BrandIconProps & { children: ReactNode }) {
  return (
    <svg
      className="brand-tile"
      viewBox="0 0 192 192"
      style={{ width: size, height: size }}
      aria-hidden="true"
    >
      {children}
    </svg>
  );
}
