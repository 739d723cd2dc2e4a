import './styles/app.css';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { listenForAuthReturn } from '#/data/authService.ts';
import { initCrashReporting } from '#/data/crashReports.ts';
import { isNativeApp, platformName } from '#/data/platform.ts';
import { AppRoot } from '#/shell/AppRoot.tsx';
import { ErrorBoundary } from '#/shell/ErrorBoundary.tsx';
import { registerServiceWorker, removeWebCaches } from '#/shell/webCaches.ts';

initCrashReporting();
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
    <BrowserRouter>
      <AppRoot />
    </BrowserRouter>
  </ErrorBoundary>,
);
