import { CloudOff, RotateCw } from 'lucide-react';
import { type ComponentType, lazy, type ReactElement } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';

/**
 * A part of the app whose code arrives when it is first shown, inside a `Suspense`. Without a
 * network, or when the server has moved on to a newer version, it offers to load again instead of
 * crashing the app.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  whenMissing: () => ReactElement | null = PageMissing,
): ComponentType<Props> {
  return lazy(async (): Promise<{ default: ComponentType<Props> }> => {
    try {
      return { default: await load() };
    } catch (error) {
      console.warn('lazyPart error:', error);
      return { default: whenMissing };
    }
  });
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
