import type { AuthChangeEvent, Session } from '@supabase/supabase-js';
import { type BackendClient, mayHaveSession, openBackend } from '../../clients/backend.ts';
import { db } from '../../clients/database.ts';
import { clearDemoModeFlag, isDemoModeStarted, resetDemoData } from '../../demo/demoModeService.ts';
import { readStored, removeStored, writeStored } from '../../device/deviceStorage.ts';
import { isPublicSiteHost } from '../../device/hosts.ts';
import { setLoginCookie } from '../../device/loginCookies.ts';
import { touchActivity } from '../../services/activityService.ts';
import { LAST_USER_KEY } from '../core/hasAccount.ts';
import { react } from '../core/reactions.ts';
import type { AuthUser, GetState, SetState } from '../core/types.ts';

/** Whose account this device used last; forgotten at sign-out. */

let isStarted = false;
let isListening = false;

/** What runs once, after the first `load`: the stored login and the return to the page. */
export function startSession(set: SetState, get: GetState): void {
  if (isStarted) return;
  isStarted = true;
  if (typeof document !== 'undefined') {
    document.addEventListener('visibilitychange', () => {
      if (document.visibilityState === 'visible') returnToPage(get);
    });
  }
  if (!mayHaveSession()) {
    set({ loginKnown: true });
    return;
  }
  openAccount(set, get).catch((error) => {
    console.warn('openAccount error:', error);
    set({ loginKnown: true });
  });
}

/**
 * The backend client for everything about the account. From the first call on, the store follows
 * who is signed in, also when that changes in another tab.
 */
export async function openAccount(set: SetState, get: GetState): Promise<BackendClient | null> {
  const backend = await openBackend();
  if (!backend || isListening) return backend;
  isListening = true;
  // One after the other: at the start, two events tell of the same login.
  let last = Promise.resolve();
  backend.auth.onAuthStateChange((event, session) => {
    const follow = () => followLogin(event, session, set, get);
    last = last.then(follow, follow);
    return last;
  });
  return backend;
}

/** Runs inside the client's lock: it must not wait for any call to the backend. */
async function followLogin(
  event: AuthChangeEvent,
  session: Session | null,
  set: SetState,
  get: GetState,
): Promise<void> {
  switch (event) {
    case 'INITIAL_SESSION': {
      const user = session?.user ?? userWithoutNetwork();
      try {
        if (user) await enterAccount(user, set, get);
      } finally {
        set({ loginKnown: true });
      }
      return;
    }
    case 'SIGNED_IN':
    case 'TOKEN_REFRESHED':
      if (session) await enterAccount(session.user, set, get);
      return;
    case 'SIGNED_OUT':
      return leaveAccount(set, get);
  }
}

/** A login that ran out cannot be renewed without a network, but the pupil is still signed in. */
function userWithoutNetwork(): AuthUser | null {
  const id = readStored(LAST_USER_KEY);
  return id && mayHaveSession() ? { id } : null;
}

/** The client repeats its events: entering the same account again changes nothing. */
async function enterAccount(user: AuthUser, set: SetState, get: GetState): Promise<void> {
  const { authUser: before, loginKnown } = get();
  const isNew = before?.id !== user.id;
  await leaveDemo(get);
  // Queued writes of another account are never sent.
  if (isNew && readStored(LAST_USER_KEY) !== user.id) await db.syncQueue.clear();
  writeStored(LAST_USER_KEY, user.id);

  set(({ authUser }) => ({ authUser: keepAuthUser(authUser, user) }));
  if (isNew) react('recordLogin', loginKnown ? 'login' : 'session_start');
  void get().startAutoSync();
}

async function leaveAccount(set: SetState, get: GetState): Promise<void> {
  get().stopAutoSync();
  removeStored(LAST_USER_KEY);
  set({ authUser: null, lastSyncedAt: null });
  if (!isPublicSiteHost()) setLoginCookie(false);
  await db.syncQueue.clear();
}

/** Demo records never reach an account; a mark that the demo left behind harms nothing. */
async function leaveDemo(get: GetState): Promise<void> {
  if (!isDemoModeStarted() && !get().settings?.demo) return;
  // The state knows no better after a failed load, or when another tab has changed the records.
  const isDemo = (await db.settings.get('app'))?.demo;
  if (isDemo && isDemoModeStarted()) {
    await resetDemoData();
  } else {
    clearDemoModeFlag();
    if (isDemo) await get().setSettings({ demo: false });
  }
  await get().load();
}

/** The same object while the user is the same, so that nothing renders anew. */
export function keepAuthUser(current: AuthUser | null, { id, email }: AuthUser): AuthUser {
  return current?.id === id && current.email === email ? current : { id, email };
}

function returnToPage(get: GetState): void {
  const { authUser, liveSync, pullFromCloud } = get();
  if (!authUser) return;
  void touchActivity();
  if (liveSync === 'live') return;
  void pullFromCloud(true);
  react('refreshFriendTasks');
}
