import { useCallback, useEffect, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useAppStore } from '#/data/store/store.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { withoutQueryKeys } from '#/shell/links/paths.ts';
import {
  connectGoogleTasks,
  disconnectGoogleTasks,
  type GoogleTasksConnection,
  getGoogleTasksConnection,
  triggerGoogleTasksSync,
} from './googleTasksModule.ts';
import { startGoogleTasksInterval, stopGoogleTasksTimers } from './googleTasksTimers.ts';

const DEMO_MESSAGE =
  'Im Demo-Modus simuliert: Mit einem echten pultino-Konto wirst du zur Google-Freigabe weitergeleitet.';

export function useGoogleTasks() {
  const isDemo = useIsDemoMode();
  const userId = useAppStore((state) => state.authUser?.id);
  /** Undefined until the connection has been loaded. */
  const [connection, setConnection] = useState<GoogleTasksConnection | null>();
  const [isBusy, setIsBusy] = useState(false);
  const [isSyncing, setIsSyncing] = useState(false);
  const [message, setMessage] = useState<string | null>(null);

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
    message,
    // The button stays busy, because Google's consent page opens.
    connect: () => (isDemo ? setMessage(DEMO_MESSAGE) : begin(connectGoogleTasks)),
    disconnect,
    syncNow,
  };
}

/** The result of the consent page, which is read and removed from the address. */
export function useReturnState(): 'connected' | 'error' | null {
  const { search } = useLocation();
  const navigate = useNavigate();
  const value = new URLSearchParams(search).get('google_tasks');
  const inAddress = value === 'connected' || value === 'error' ? value : null;
  const [returnState] = useState<typeof inAddress>(inAddress);

  useEffect(() => {
    if (!inAddress) return;
    const shortened = withoutQueryKeys(search, ['google_tasks', 'google_tasks_msg']);
    navigate({ search: shortened }, { replace: true });
  }, [inAddress, search, navigate]);

  return returnState;
}
