import { CloudOff } from 'lucide-react';
import { useEffect, useEffectEvent } from 'react';
import { Navigate, useNavigate } from 'react-router';
import { mayHaveSession } from '#/data/clients/backend.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { useStartDemo } from './useStartDemo.ts';

/** The page at "/demo", for visitors without a planner. */
export function DemoStart() {
  // A stored login may still be loading. The demo must not get into that account.
  return mayHaveSession() ? <Navigate to="/" replace /> : <DemoLoad />;
}

function DemoLoad() {
  const { run, error } = useStartDemo();
  const navigate = useNavigate();
  const start = useEffectEvent(run);
  useEffect(() => void start(), []);

  return (
    <main className="grid min-h-dvh place-items-center p-4">
      {error ? (
        <EmptyState
          icon={<CloudOff />}
          title="Das hat nicht geklappt"
          description={error}
          action={
            <div className="flex gap-2">
              <Button onClick={() => navigate('/', { replace: true })}>Zur Startseite</Button>
              <Button variant="primary" onClick={() => location.reload()}>
                Neu laden
              </Button>
            </div>
          }
        />
      ) : (
        <span className="spin" role="status" aria-label="Lädt" />
      )}
    </main>
  );
}
