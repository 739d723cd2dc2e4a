import { CloudOff, RotateCw } from 'lucide-react';
import type { ComponentType, ReactElement } from 'react';
import { Button } from './Button.tsx';
import { EmptyState } from './EmptyState.tsx';

export type LazyPart<Props> = ComponentType<Props> & {
  /** Loads the code in advance. Otherwise, React shows the fallback for at least 300 ms. */
  preload: () => Promise<void>;
};

/**
 * A lazy-loaded part of the app, to be used inside a `Suspense`. When its code cannot be loaded
 * (no network, or the server has a newer version), `whenMissing` is shown instead.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  whenMissing: () => ReactElement | null = PageMissing,
): LazyPart<Props> {
  let Part: ComponentType<Props> | undefined;
  let arriving: Promise<void> | undefined;

  async function fetchPart(): Promise<void> {
    try {
      Part = await load();
    } catch (error) {
      console.warn('lazyPart error:', error);
      Part = whenMissing;
    }
  }

  function preload(): Promise<void> {
    arriving ??= fetchPart();
    return arriving;
  }

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each part
  function Lazy(props: Props) {
    // React's own `lazy` would wait even for code that is already loaded.
    if (!Part) throw preload();
    return <Part {...props} />;
  }
  return Object.assign(Lazy, { preload });
}

export function PageMissing() {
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
