import type { BackendClient } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import { isAndroid, isIos, isNativeApp } from '../device/platform.ts';
import {
  authRedirectUrl,
  handleAuthRedirect,
  isAppleSignInCancel,
  isGoogleSignInCancel,
  nativeAppleSignIn,
  nativeGoogleSignIn,
  openAuthSession,
} from './authService.ts';

type Provider = 'google' | 'apple';

const GOOGLE_FAILED = 'Anmeldung über Google fehlgeschlagen';
const APPLE_FAILED = 'Anmeldung über Apple fehlgeschlagen';
const TRY_AGAIN = 'Bitte versuche es erneut oder nutze eine andere Anmeldemethode.';

/** Signs in through Google. Returns an error message; null after success or when cancelled. */
export async function signInThroughGoogle(backend: BackendClient): Promise<string | null> {
  if (isAndroid()) return googleOnAndroid(backend);
  if (isIos()) return googleOnIos(backend);
  return leaveForProvider(backend, 'google', GOOGLE_FAILED);
}

/** Signs in through Apple. Returns an error message; null after success or when cancelled. */
export async function signInThroughApple(backend: BackendClient): Promise<string | null> {
  if (!isNativeApp()) return leaveForProvider(backend, 'apple', APPLE_FAILED);
  try {
    return await signInWithToken(backend, 'apple', await nativeAppleSignIn(), APPLE_FAILED);
  } catch (error) {
    if (isAppleSignInCancel(error)) return null;
    console.warn('Apple Sign-In (native) fehlgeschlagen:', error);
    return `${APPLE_FAILED}. ${TRY_AGAIN}`;
  }
}

async function googleOnAndroid(backend: BackendClient): Promise<string | null> {
  try {
    return await signInWithToken(backend, 'google', await nativeGoogleSignIn(), GOOGLE_FAILED);
  } catch (error) {
    if (isGoogleSignInCancel(error)) return null;
    console.warn('Google Sign-In (Android nativ) fehlgeschlagen:', error);
    return `${GOOGLE_FAILED}: ${backendFailureText(error as Error)}`;
  }
}

/** Uses the system's sign-in sheet, which returns to the app with a URL. */
async function googleOnIos(backend: BackendClient): Promise<string | null> {
  try {
    const { data, error } = await backend.auth.signInWithOAuth({
      provider: 'google',
      options: { redirectTo: authRedirectUrl(), skipBrowserRedirect: true },
    });
    if (!data.url) {
      console.warn('Google-Anmeldeadresse konnte nicht erzeugt werden:', error);
      return `${GOOGLE_FAILED}: ${error ? backendFailureText(error) : 'unbekannter Fehler'}`;
    }
    const returned = await openAuthSession(data.url);
    const failure = returned && (await handleAuthRedirect(returned));
    if (!failure) return null;
    console.warn('Google-Anmeldung fehlgeschlagen:', failure);
    return `${GOOGLE_FAILED}: ${failure}`;
  } catch (error) {
    console.warn('Google Sign-In (iOS Anmeldeblatt) fehlgeschlagen:', error);
    return `${GOOGLE_FAILED}. ${TRY_AGAIN}`;
  }
}

async function signInWithToken(
  backend: BackendClient,
  provider: Provider,
  token: string | null,
  failed: string,
): Promise<string | null> {
  if (!token) return null;
  const { error } = await backend.auth.signInWithIdToken({ provider, token });
  if (error) console.warn(`${failed}:`, error);
  return error && `${failed}: ${backendFailureText(error)}`;
}

/** Opens the provider's page. After the return, the client signs in with the code in the URL. */
async function leaveForProvider(
  backend: BackendClient,
  provider: Provider,
  failed: string,
): Promise<string | null> {
  const options = { redirectTo: authRedirectUrl() };
  const { error } = await backend.auth.signInWithOAuth({ provider, options });
  return error && `${failed}: ${backendFailureText(error)}`;
}
