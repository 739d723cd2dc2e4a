import { setReporterUser } from '../../clients/crashReports.ts';
import { isPublicSiteHost } from '../../device/hosts.ts';
import { setLoginCookie } from '../../device/loginCookies.ts';
import { noteOnboardingRestart } from '../../device/onboardingRestart.ts';
import { rememberStoredTheme } from '../../device/storedTheme.ts';
import type { AppData } from '../core/types.ts';

/**
 * Keeps in step with the store: the stored theme, the user of the crash reports, and the note on
 * this device that the pupil is repeating the onboarding. Also sets the login cookies, which tell
 * the marketing site that this browser belongs to a pupil. The code for signing out removes them.
 */
export function followState(state: AppData, before: AppData): void {
  const { settings, authUser } = state;
  const hasNewSettings = settings !== null && settings !== before.settings;
  const hasNewUser = authUser !== before.authUser;
  if (hasNewSettings) {
    rememberStoredTheme(settings.theme);
  }
  if (hasNewSettings && before.settings && before.settings.onboarded !== settings.onboarded) {
    noteOnboardingRestart(!settings.onboarded);
  }
  if (hasNewUser) setReporterUser(authUser?.id ?? null);

  const isAppUser = authUser !== null || settings?.onboarded;
  if (isAppUser && (hasNewSettings || (hasNewUser && authUser)) && !isPublicSiteHost()) {
    setLoginCookie(true, settings?.name || authUser?.email?.split('@')[0]);
  }
}
