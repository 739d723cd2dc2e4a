import { setReporterUser } from '../../clients/crashReports.ts';
import { isPublicSiteHost } from '../../device/hosts.ts';
import { setLoginCookie } from '../../device/loginCookies.ts';
import { noteOnboardingRestart } from '../../device/onboardingRestart.ts';
import { rememberStoredTheme } from '../../device/storedTheme.ts';
import type { AppData } from '../core/types.ts';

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
  // The code for signing out removes the login cookies.
  if (isAppUser && (hasNewSettings || (hasNewUser && authUser)) && !isPublicSiteHost()) {
    setLoginCookie(true, settings?.name);
  }
}
