import { useEffect, useEffectEvent, useRef } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

/** Loads the account's planner, which `AppRoot` then shows. Without one, the setup continues. */
export function AccountCheck({ onReady }: { onReady: () => void }) {
  const email = useAppStore((state) => state.authUser?.email);
  const isShown = useRef(true);
  const { run, error } = useAction(async () => {
    const isEmpty = await isAccountEmpty();
    // The pupil may have gone back meanwhile.
    if (isEmpty && isShown.current) onReady();
  });
  const check = useEffectEvent(run);

  useEffect(() => {
    void check();
    return () => {
      isShown.current = false;
    };
  }, []);

  if (error) {
    return (
      <SetupScreen
        title={
          <>
            Das hat <Marked>nicht geklappt</Marked>
          </>
        }
        footer={<SetupFooter next={run} label="Nochmal versuchen" />}
      >
        <Notice>{error}</Notice>
      </SetupScreen>
    );
  }
  return (
    <SetupScreen
      title={
        <>
          Einen <Marked>Moment</Marked> …
        </>
      }
      sub={`Angemeldet als ${email ?? 'du'}. Wir schauen nach, ob es schon Daten gibt.`}
    >
      <span className="spin" role="status" aria-label="Lädt" />
    </SetupScreen>
  );
}

async function isAccountEmpty(): Promise<boolean> {
  const { startAutoSync, pullFromCloud, lastSyncedAt } = useAppStore.getState();
  try {
    // Waits for the sync that the sign-in has started. Pulls again if that sync failed, or if it had
    // ended before this check: the account may have got a planner since then.
    await startAutoSync();
    if (lastSyncedAt !== null || !hasReadAccount()) await pullFromCloud();
  } catch (cause) {
    throw new Error(`Angemeldet – aber es ging nicht weiter: ${backendFailureText(cause)}`, {
      cause,
    });
  }

  if (useAppStore.getState().settings?.onboarded) return false;
  if (!hasReadAccount()) {
    throw new Error(
      'Angemeldet – aber deine Daten konnten nicht geladen werden. Prüf die Internetverbindung und versuch es noch einmal.',
    );
  }
  return true;
}

/** After a failure, the next try may already be running. */
function hasReadAccount(): boolean {
  const { lastSyncedAt, syncStatus } = useAppStore.getState();
  return lastSyncedAt !== null && syncStatus !== 'error';
}
