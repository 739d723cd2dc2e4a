import { waitBriefly } from '../../base/waitBriefly.ts';
import { type BackendClient, isBackendConfigured, SESSION_KEY } from '../../clients/backend.ts';
import { backendFailureText, NO_CONNECTION } from '../../clients/connectionFailure.ts';
import { db } from '../../clients/database.ts';
import { markAppUser } from '../../device/appUser.ts';
import { cleanUpDevice } from '../../device/deviceCleanup.ts';
import { clearStored, removeStored } from '../../device/deviceStorage.ts';
import { mailedAppLink } from '../../device/hosts.ts';
import { setLoginCookie } from '../../device/loginCookies.ts';
import { noteInCloud, plannerOwner } from '../../device/plannerOwner.ts';
import { isAndroid } from '../../device/platform.ts';
import {
  nativeGoogleSignOut,
  passwordRuleError,
  recordUserLogin,
} from '../../services/authService.ts';
import {
  type DeviceOnly,
  deviceOnly,
  removePlannerFromDevice,
} from '../../services/otherPlannerService.ts';
import { clearDevicePhotos } from '../../services/photoService.ts';
import { signInThroughApple, signInThroughGoogle } from '../../services/providerSignIn.ts';
import { endPushOfAccount } from '../../services/pushService.ts';
import { reactions } from '../core/reactions.ts';
import { getState, setState } from '../core/state.ts';
import { accountChecked, checkAccount, continuePlanner, openAccount } from './session.ts';

const NOT_CONFIGURED = 'Der Server für Konten ist nicht eingerichtet.';
const CONFIRM_EMAIL =
  'Bitte bestätige zuerst die E-Mail, die wir dir gerade geschickt haben. Danach kannst du dich hier anmelden.';

export const accountActions = {
  /** Returns an error message; null once signed in or if `accountQuestion` has to be answered. */
  signIn(email: string, password: string): Promise<string | null> {
    return withAccount(async (backend) => {
      const { error } = await backend.auth.signInWithPassword({ email, password });
      return error && backendFailureText(error);
    });
  },

  /** Returns an error message; null once synced or if `accountQuestion` has to be answered. */
  async signUp(email: string, password: string): Promise<string | null> {
    const ruleError = passwordRuleError(password);
    if (ruleError) return ruleError;
    return withAccount(async (backend) => {
      const { data, error } = await backend.auth.signUp({
        email,
        password,
        // In this browser, the link signs in; elsewhere, it only confirms the address.
        options: { emailRedirectTo: mailedAppLink('/', 'auth=login&confirmed=1') },
      });
      if (error) return backendFailureText(error);
      if (!data.session) return CONFIRM_EMAIL;
      void recordUserLogin('signup');
      await accountChecked();
      await getState().startAutoSync();
      return null;
    });
  },

  signInWithGoogle: () => signInThrough(signInThroughGoogle),

  signInWithApple: () => signInThrough(signInThroughApple),

  /** Answers `accountQuestion`: keeps the planner of the device or that of the account. */
  async keepPlanner(side: 'device' | 'account'): Promise<void> {
    const { accountQuestion: question } = getState();
    if (!question) return;
    await continuePlanner(side, question.user);
    await getState().startAutoSync();
  },

  /** Answers `accountQuestion`: removes the other account's planner and reloads the app. */
  async removeOtherPlanner(): Promise<void> {
    const user = getState().accountQuestion?.user;
    if (!user) return;
    // If another tab has answered the question, this device holds the account's own planner.
    if (plannerOwner() !== user.id) await removePlannerFromDevice();
    location.reload();
  },

  async checkAccountAgain(): Promise<void> {
    const { accountQuestion: question } = getState();
    if (!question) return;
    // The pupil agrees to upload this device's planner to the emptied account. If the planner were
    // still noted as being in the cloud, the sync would ask the same question again.
    if (question.kind === 'cloud-emptied') noteInCloud(false);
    await checkAccount(question.user);
  },

  /** Signs out; the records stay on this device. */
  async signOut(): Promise<void> {
    setLoginCookie(false);
    if (!isBackendConfigured) return;
    getState().stopAutoSync();
    if (isAndroid()) void nativeGoogleSignOut().catch(() => {});
    const backend = await openAccount();
    await Promise.all([endPushOfAccount(), waitBriefly(reactions.signingOut())]);
    // Signs out on this device only, which also works offline. `followLogin` handles `SIGNED_OUT`.
    if (backend) await waitBriefly(backend.auth.signOut({ scope: 'local' }));
    // The client may not have removed the stored login yet: without a network, it first tries for
    // half a minute to renew an expired one.
    removeStored(SESSION_KEY);
    setState({
      authUser: null,
      lastSyncedAt: null,
      myProfile: null,
      friends: [],
      incomingRequests: [],
      outgoingRequests: [],
      incomingDeckShares: [],
    });
  },

  /** Sends waiting changes, and returns what is still stored only on this device. */
  async prepareRemoval(): Promise<DeviceOnly> {
    // Not without a network: with an expired login, sending would take half a minute to fail.
    if (navigator.onLine !== false) await getState().sendChanges();
    return deviceOnly();
  },

  /** For shared devices. Only unsent changes stay here, until this account signs in again. */
  async signOutAndRemove(): Promise<void> {
    await getState().signOut();
    await removePlannerFromDevice();
    markAppUser(false);
    location.replace('/');
  },

  /** Deletes the account and everything on this device; returns an error message or null. */
  async deleteAccount(): Promise<string | null> {
    if (!getState().authUser || !isBackendConfigured) return 'Du bist nicht eingeloggt.';
    getState().stopAutoSync();
    const failure = await withAccount(async (backend) => {
      const { error } = await backend.functions.invoke('delete-account', { body: {} });
      if (error) console.warn('deleteAccount fehlgeschlagen:', error);
      return (
        error && 'Das Konto konnte nicht gelöscht werden. Bitte versuch es später noch einmal.'
      );
    });
    if (failure) {
      void getState().startAutoSync();
      return failure;
    }

    await getState().signOut();
    await cleanUpDevice();
    await clearDevicePhotos().catch((error) =>
      console.warn('Lokale Fotos konnten nicht vollständig gelöscht werden', error),
    );
    await db.delete();
    clearStored();
    // The next pupil on this device starts on the first page, not on the settings page.
    location.replace('/');
    return null;
  },
};

/** Runs a request about the account; returns an error message for the pupil, or null. */
async function withAccount(
  request: (backend: BackendClient) => Promise<string | null>,
): Promise<string | null> {
  if (!isBackendConfigured) return NOT_CONFIGURED;
  const backend = await openAccount().catch(() => null);
  if (!backend) return NO_CONNECTION;
  const failure = await request(backend);
  await accountChecked();
  return failure;
}

async function signInThrough(
  provider: (backend: BackendClient) => Promise<string | null>,
): Promise<void> {
  if (!isBackendConfigured) return;
  const failure = await withAccount(provider);
  if (failure) alert(failure);
  else await getState().startAutoSync();
}
