import type { ReactNode } from 'react';
import type { Subject } from '#/data/model/records.ts';
import { classNames } from './classNames.ts';
import { SubjectIcon } from './SubjectIcon.tsx';

const SIZES = { sm: 's', md: '', lg: 'l' };

interface TileProps {
  children: ReactNode;
  tone?: string;
  size?: keyof typeof SIZES;
  /** Grey, as for a cancelled lesson. */
  off?: boolean;
  /** Tinted instead of solid. */
  soft?: boolean;
  className?: string;
}

/** An icon on a coloured square; `SubjectTile` is the one for a subject. */
export function Tile({
  children,
  tone,
  size = 'md',
  off = false,
  soft = false,
  className,
}: TileProps) {
  return (
    <span
      className={classNames('tile', off ? 'off' : 'tone', soft && 'soft', SIZES[size], className)}
      style={{ '--tone': tone }}
    >
      {children}
    </span>
  );
}

interface SubjectTileProps extends Pick<TileProps, 'size' | 'off' | 'className'> {
  subject: Pick<Subject, 'name' | 'icon' | 'color'>;
}

export function SubjectTile({ subject, ...rest }: SubjectTileProps) {
  return (
    <Tile tone={subject.color} {...rest}>
      <SubjectIcon subject={subject} className="" />
    </Tile>
  );
}
