import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useAppStore } from '#/data/store/store.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { withoutQueryKeys } from '#/shell/links/paths.ts';
import {
  connectGoogleTasks,
  disconnectGoogleTasks,
  finishGoogleTasksConnection,
  type GoogleTasksConnection,
  type GoogleTasksGrant,
  getGoogleTasksConnection,
  triggerGoogleTasksSync,
} from './googleTasksModule.ts';
import { startGoogleTasksInterval, stopGoogleTasksTimers } from './googleTasksTimers.ts';

const DEMO_MESSAGE =
  'Im Demo-Modus simuliert: Mit einem echten pultino-Konto wirst du zur Google-Freigabe weitergeleitet.';

const RETURN_KEYS = ['google_tasks', 'google_tasks_msg', 'google_tasks_state', 'google_tasks_code'];

export function useGoogleTasks() {
  const isDemo = useIsDemoMode();
  const userId = useAppStore((state) => state.authUser?.id);
  /** Undefined until the connection has been loaded. */
  const [connection, setConnection] = useState<GoogleTasksConnection | null>();
  const [isBusy, setIsBusy] = useState(false);
  const [isSyncing, setIsSyncing] = useState(false);
  const [message, setMessage] = useState<string | null>(null);
  const [isNew, setIsNew] = useState(false);
  const returned = useReturnFromGoogle();

  const load = useCallback(async () => {
    const loaded = userId ? await getGoogleTasksConnection() : null;
    setConnection(loaded);
    // The start of the app also does this, but the native app does not start again after the pupil
    // has connected Google Tasks on the consent page.
    if (loaded) startGoogleTasksInterval();
  }, [userId]);

  useEffect(() => {
    function onReturn() {
      if (document.visibilityState !== 'visible') return;
      setIsBusy(false);
      void load();
    }
    void load();
    document.addEventListener('visibilitychange', onReturn);
    return () => document.removeEventListener('visibilitychange', onReturn);
  }, [load]);

  async function begin(action: () => Promise<void>) {
    setIsBusy(true);
    setMessage(null);
    try {
      await action();
    } catch (error) {
      setMessage(backendFailureText(error));
      setIsBusy(false);
    }
  }

  const finish = useEffectEvent((grant: GoogleTasksGrant) =>
    begin(async () => {
      await finishGoogleTasksConnection(grant);
      await load();
      setIsNew(true);
      setIsBusy(false);
    }),
  );
  useEffect(() => {
    if (returned === 'error') setMessage('Verbindung fehlgeschlagen. Bitte nochmal versuchen.');
    else if (returned && userId) void finish(returned);
  }, [returned, userId]);

  async function disconnect() {
    const isSure = await askToConfirm({
      title: 'Google Tasks trennen?',
      text: 'Der Abgleich stoppt, deine Aufgaben bleiben in der App und in Google Tasks bestehen.',
      confirmLabel: 'Trennen',
    });
    if (!isSure) return;
    await begin(async () => {
      await disconnectGoogleTasks();
      stopGoogleTasksTimers();
      setConnection(null);
      setIsBusy(false);
    });
  }

  async function syncNow() {
    setIsSyncing(true);
    setMessage(null);
    setMessage((await triggerGoogleTasksSync()).error ?? null);
    await load();
    setIsSyncing(false);
  }

  return {
    isAvailable: isDemo || userId !== undefined,
    connection,
    isBusy,
    isSyncing,
    isNew,
    message,
    // The button stays busy, because Google's consent page opens.
    connect: () => (isDemo ? setMessage(DEMO_MESSAGE) : begin(connectGoogleTasks)),
    disconnect,
    syncNow,
  };
}

/** What the consent page has returned, which is read and removed from the address. */
function useReturnFromGoogle(): GoogleTasksGrant | 'error' | null {
  const { search } = useLocation();
  const navigate = useNavigate();
  const [returned, setReturned] = useState<GoogleTasksGrant | 'error' | null>(null);

  useEffect(() => {
    const query = new URLSearchParams(search);
    const state = query.get('google_tasks_state');
    const code = query.get('google_tasks_code');
    const isRefused = query.get('google_tasks') === 'error';
    if (!isRefused && !(state && code)) return;
    setReturned(state && code ? { state, code } : 'error');
    navigate({ search: withoutQueryKeys(search, RETURN_KEYS) }, { replace: true });
  }, [search, navigate]);

  return returned;
}
