import '#/app/app.css';
import { createRoot } from 'react-dom/client';
import { AppRoot } from '#/app/AppRoot.tsx';
import { connectAreas } from '#/app/connectAreas.ts';
import { initCrashReporting } from '#/data/clients/crashReports.ts';
import { isNativeApp, platformName } from '#/data/device/platform.ts';
import { listenForAuthReturn } from '#/data/services/authService.ts';
import { LayerRouter } from '#/shell/layers/LayerRouter.tsx';
import { ErrorBoundary } from '#/shell/start/ErrorBoundary.tsx';
import { registerServiceWorker, removeWebCaches } from '#/shell/start/webCaches.ts';

initCrashReporting();
connectAreas();
listenForAuthReturn();
if (isNativeApp()) {
  document.documentElement.dataset.platform = platformName();
  void removeWebCaches();
} else {
  registerServiceWorker();
}

const root = document.getElementById('root');
if (!root) throw new Error('The page has no element "root"');
createRoot(root).render(
  <ErrorBoundary>
    <LayerRouter>
      <AppRoot />
    </LayerRouter>
  </ErrorBoundary>,
);
