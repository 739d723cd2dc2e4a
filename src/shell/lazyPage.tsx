import { CloudOff, RotateCw } from 'lucide-react';
import { type ComponentType, lazy, type ReactElement, Suspense } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';

/**
 * A page whose code arrives on the first visit. Without a network, or when the server has moved on
 * to a newer version, it offers to load again instead of crashing the app.
 */
export function lazyPage(load: () => Promise<ComponentType>): ReactElement {
  const Page = lazy(async () => {
    try {
      return { default: await load() };
    } catch (error) {
      console.warn('lazyPage error:', error);
      return { default: PageMissing };
    }
  });
  return (
    <Suspense fallback={null}>
      <Page />
    </Suspense>
  );
}

function PageMissing() {
  return (
    <div className="grid min-h-dvh place-items-center p-4">
      <EmptyState
        icon={<CloudOff aria-hidden="true" />}
        title="Diese Seite ist gerade nicht da"
        description="Prüf deine Verbindung und lade neu. Deine Daten sind sicher gespeichert."
        action={
          <Button icon={<RotateCw aria-hidden="true" />} onClick={() => location.reload()}>
            Neu laden
          </Button>
        }
      />
    </div>
  );
}
