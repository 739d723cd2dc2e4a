import '#/app/app.css';
import { type ReactNode, startTransition } from 'react';
import { createRoot, hydrateRoot } from 'react-dom/client';
import { initCrashReporting } from '#/data/clients/crashReports.ts';
import { isNativeApp, platformName } from '#/data/device/platform.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { LayerRouter } from '#/shell/layers/LayerRouter.tsx';
import { ErrorBoundary } from '#/shell/start/ErrorBoundary.tsx';
import { registerServiceWorker, removeWebCaches } from '#/shell/start/webCaches.ts';

const App = lazyPart(async () => (await import('#/app/startApp.ts')).startApp());
const FirstVisit = lazyPart(async () => (await import('#/app/FirstVisit.tsx')).FirstVisit);

initCrashReporting();
if (isNativeApp()) {
  document.documentElement.dataset.platform = platformName();
  void removeWebCaches();
} else {
  registerServiceWorker();
}

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element "root"');
void start(root);

async function start(root: HTMLElement): Promise<void> {
  // For a new visitor, the root already contains the prerendered first screen of the landing page.
  if (root.hasChildNodes()) {
    await FirstVisit.preload();
    // In a transition, React pauses every few milliseconds, so that a slow phone can respond.
    startTransition(() => void hydrateRoot(root, inFrame(<FirstVisit App={App} />)));
  } else {
    await App.preload();
    createRoot(root).render(inFrame(<App />));
  }
}

function inFrame(content: ReactNode) {
  return (
    <ErrorBoundary>
      <LayerRouter>{content}</LayerRouter>
    </ErrorBoundary>
  );
}
