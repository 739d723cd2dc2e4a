import { Plus } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';

/** For a list without open tasks. */
export function NewTaskButton({ onClick }: { onClick: () => void }) {
  return (
    <Button size="sm" variant="soft" icon={<Plus />} onClick={onClick}>
      Aufgabe
    </Button>
  );
}
