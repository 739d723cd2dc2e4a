import { Hammer } from 'lucide-react';
import { EmptyState } from '../kit/EmptyState.tsx';
import { ModalDialog } from '../kit/ModalDialog.tsx';

export interface NotBuiltDialogProps {
  title: string;
  open: boolean;
  onClose: () => void;
}

/** Stands in for every dialog that is still to come. */
export function NotBuiltDialog({ title, open, onClose }: NotBuiltDialogProps) {
  return (
    <ModalDialog title={title} dialogLabel={title} open={open} onClose={onClose}>
      <EmptyState icon={<Hammer aria-hidden="true" />} title="Noch nicht gebaut" />
    </ModalDialog>
  );
}
