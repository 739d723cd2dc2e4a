import { requireSignedIn, signedIn } from './signedInService.ts';

const PUBLIC_KEY: string = import.meta.env.VITE_VAPID_PUBLIC_KEY ?? '';

/** On a first visit the service worker is ready only after it has stored the whole app. */
const WORKER_TIMEOUT_MS = 30_000;

const SIGN_OUT_WAIT_MS = 2000;

const SUBSCRIBE_FAILED =
  'Benachrichtigungen ließen sich nicht einschalten. Prüf deine Internetverbindung und versuch es noch einmal.';

type BrowserPermission = NotificationPermission | 'unsupported';

type SubscribeResult = { ok: true } | { ok: false; error: string };

export function isPushSupported(): boolean {
  if (typeof window === 'undefined') return false;
  return 'serviceWorker' in navigator && 'PushManager' in window && 'Notification' in window;
}

export function currentPermission(): BrowserPermission {
  return isPushSupported() ? Notification.permission : 'unsupported';
}

export async function requestPermission(): Promise<BrowserPermission> {
  return isPushSupported() ? Notification.requestPermission() : 'unsupported';
}

export async function getActiveSubscription(): Promise<PushSubscription | null> {
  if (!isPushSupported()) return null;
  // Not `ready`, which never resolves when no service worker is registered.
  const registration = await navigator.serviceWorker.getRegistration();
  return (await registration?.pushManager.getSubscription()) ?? null;
}

/** Subscribes this browser and stores the subscription for the signed-in pupil. */
export async function subscribePush(): Promise<SubscribeResult> {
  if (!isPushSupported()) {
    return { ok: false, error: 'Push wird auf diesem Gerät nicht unterstützt.' };
  }
  if (!PUBLIC_KEY) return { ok: false, error: 'VAPID-Public-Key fehlt (VITE_VAPID_PUBLIC_KEY).' };

  try {
    // An earlier subscription may belong to another key or account.
    await unsubscribePush();
    const { pushManager } = await readyWorker();
    await saveSubscription(
      await pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: PUBLIC_KEY }),
    );
    return { ok: true };
  } catch (error) {
    console.warn('subscribePush error:', error);
    // Otherwise notifications would seem to be on, although the backend has no subscription.
    await unsubscribePush().catch(() => {});
    return { ok: false, error: SUBSCRIBE_FAILED };
  }
}

/** Ends the subscription. If its row stays, the backend deletes it at the next notification. */
export async function unsubscribePush(): Promise<void> {
  const subscription = await getActiveSubscription();
  if (!subscription) return;
  const { endpoint } = subscription;
  await subscription.unsubscribe();
  const account = await signedIn().catch(() => null);
  await account?.backend.from('push_subscriptions').delete().eq('endpoint', endpoint);
}

/**
 * Called before signing out, so that the next user of this browser neither receives nor sees
 * notifications of this account. Never fails, and does not wait long for a bad network.
 */
export async function endPushOfAccount(): Promise<void> {
  if (!isPushSupported()) return;
  await Promise.race([
    Promise.all([unsubscribePush(), closeShownMessages()]).catch((error) =>
      console.warn('endPushOfAccount error:', error),
    ),
    new Promise((resolve) => setTimeout(resolve, SIGN_OUT_WAIT_MS)),
  ]);
}

async function closeShownMessages(): Promise<void> {
  const registration = await navigator.serviceWorker.getRegistration();
  for (const message of (await registration?.getNotifications()) ?? []) message.close();
}

export async function showLocalTestNotification(): Promise<void> {
  if (currentPermission() !== 'granted') return;
  const worker = await readyWorker();
  await worker.showNotification('Test geklappt!', {
    body: 'Wenn du das siehst, funktionieren Push-Benachrichtigungen auf diesem Gerät.',
    icon: '/icon.png',
    badge: '/favicon.png',
    tag: 'merkheft-test',
  });
}

async function saveSubscription(subscription: PushSubscription): Promise<void> {
  const { backend } = await requireSignedIn();
  const { keys = {} } = subscription.toJSON();
  await backend
    .rpc('save_push_subscription', {
      p_endpoint: subscription.endpoint,
      p_p256dh: keys.p256dh,
      p_auth: keys.auth,
      p_user_agent: navigator.userAgent,
    })
    .throwOnError();
}

function readyWorker(): Promise<ServiceWorkerRegistration> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(reject, WORKER_TIMEOUT_MS, new Error('No service worker is ready'));
    void navigator.serviceWorker.ready.then(resolve).finally(() => clearTimeout(timer));
  });
}
