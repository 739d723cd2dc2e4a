import { Hammer } from 'lucide-react';
import { Link } from 'react-router';
import { FullScreenCard } from '#/shell/FullScreenCard.tsx';

/** Stands in for every page that is still to come. */
export function NotBuiltPage() {
  return (
    <FullScreenCard
      icon={<Hammer aria-hidden="true" />}
      title="Noch nicht gebaut"
      text="Diese Seite kommt bald."
      actions={
        <Link className="btn" to="/landing">
          Zum Eingang
        </Link>
      }
    />
  );
}
