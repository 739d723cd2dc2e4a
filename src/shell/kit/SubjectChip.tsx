import { classNames } from './classNames.ts';
import { SubjectIcon } from './SubjectIcon.tsx';

interface SubjectChipProps {
  name: string;
  /** Defaults to the theme's colour. */
  color?: string;
  /** By default chosen from the name. */
  icon?: string;
  solid?: boolean;
  size?: 'sm' | 'md';
}

/** A pill that names a subject. To let the pupil choose it, wrap it in a button. */
export function SubjectChip({ name, color, icon, solid = false, size = 'md' }: SubjectChipProps) {
  const isSmall = size === 'sm';
  return (
    <span
      className={classNames(
        'tone inline-flex min-w-0 max-w-full items-center gap-1 rounded-full border font-semibold',
        isSmall ? 'min-h-5.5 px-2' : 'min-h-6.5 px-2.5',
        isSmall && !solid ? 'text-2xs' : 'text-xs',
        solid
          ? 'border-transparent bg-tone text-white shadow-raised'
          : 'border-tone-line bg-tone-soft text-tone-text',
      )}
      style={{ '--tone': color ?? 'var(--theme-primary)' }}
    >
      <SubjectIcon
        subject={{ name, icon }}
        className={isSmall ? 'size-3 shrink-0' : 'size-3.5 shrink-0'}
        strokeWidth={2.4}
      />
      <span className="cut">{name}</span>
    </span>
  );
}
