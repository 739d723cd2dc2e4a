import { Users } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#/shell/kit/Button.tsx';

interface AudienceNoteProps {
  children: ReactNode;
  onKeepPrivate: () => void;
}

/** Says who will see new homework, and offers to keep it private. */
export function AudienceNote({ children, onKeepPrivate }: AudienceNoteProps) {
  return (
    <div className="flex items-center justify-between gap-3 text-second text-sm">
      <span className="flex items-center gap-1.5">
        <Users className="size-[16px] flex-none" />
        {children}
      </span>
      <Button variant="quiet" size="sm" onClick={onKeepPrivate}>
        Nicht teilen
      </Button>
    </div>
  );
}
