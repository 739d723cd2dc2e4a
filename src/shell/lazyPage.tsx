import { type ComponentType, type ReactElement, Suspense } from 'react';
import { lazyPart } from '#/shell/lazyPart.tsx';

/** A page whose code arrives on the first visit. */
export function lazyPage(load: () => Promise<ComponentType>): ReactElement {
  const Page = lazyPart(load);
  return (
    <Suspense fallback={null}>
      <Page />
    </Suspense>
  );
}
