import { Hammer } from 'lucide-react';
import { EmptyState } from '../kit/EmptyState.tsx';

/** Stands in for every page that is still to come. */
export function NotBuiltPage() {
  return (
    <div className="grid min-h-dvh place-items-center p-4">
      <div className="card w-full max-w-md">
        <EmptyState
          icon={<Hammer aria-hidden="true" />}
          title="Noch nicht gebaut"
          description="Diese Seite kommt bald."
        />
      </div>
    </div>
  );
}
