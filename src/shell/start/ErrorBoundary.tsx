import { RotateCw, TriangleAlert } from 'lucide-react';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { reportError } from '#/data/clients/crashReports.ts';
import { logEvent } from '#/data/clients/eventLog.ts';
import { Button } from '../kit/Button.tsx';
import { FullScreenCard } from '../kit/FullScreenCard.tsx';

const LONGEST_STACK = 4000;

interface Props {
  children: ReactNode;
}

/** Replaces a crashed app or page by a screen with a reload button, and reports the crash. */
export class ErrorBoundary extends Component<Props, { error: unknown }> {
  override state: { error: unknown } = { error: null };

  static getDerivedStateFromError(error: unknown) {
    return { error: error ?? new Error('Unknown error') };
  }

  override componentDidCatch(cause: unknown, info: ErrorInfo) {
    const error = cause instanceof Error ? cause : new Error(String(cause));
    const componentStack = info.componentStack ?? '';
    const url = location.pathname + location.search;

    console.error('ErrorBoundary caught:', error, info);
    reportError(error, { componentStack, url });
    logEvent('error', 'ui-crash', error.message, {
      stack: error.stack?.slice(0, LONGEST_STACK),
      componentStack: componentStack.slice(0, LONGEST_STACK),
      url,
    });
    globalThis.PultinoSplash?.hide();
  }

  override render() {
    return this.state.error === null ? this.props.children : <CrashScreen />;
  }
}

/** Uses nothing that can have crashed: no store, no router. */
function CrashScreen() {
  return (
    <FullScreenCard
      icon={<TriangleAlert aria-hidden="true" />}
      tone="var(--hue-red)"
      title="Ups – da ist was schiefgelaufen"
      text="Ein Teil der App konnte nicht geladen werden. Lade die Seite neu – deine Daten sind sicher gespeichert."
      actions={
        <Button
          variant="primary"
          icon={<RotateCw aria-hidden="true" />}
          onClick={() => location.reload()}
        >
          Neu laden
        </Button>
      }
    />
  );
}
