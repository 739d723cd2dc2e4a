import { Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from './Button.tsx';

interface DeleteRowProps {
  onClick: () => void;
  icon?: ReactNode;
  children?: ReactNode;
}

/** Last in the body of a sheet, far from save and close. `ModalDialog` shows it for `onDelete`. */
export function DeleteRow({ onClick, icon, children = 'Löschen' }: DeleteRowProps) {
  return (
    <div className="delete-row">
      <Button variant="text" icon={icon ?? <Trash2 />} onClick={() => onClick()}>
        {children}
      </Button>
    </div>
  );
}
