import { applyAppearance } from '#/settings/appearance.ts';
import { rememberStoredTheme } from '#/settings/storedTheme.ts';
import { isPublicSiteHost } from '#/shell/hosts.ts';
import { setLoginCookie } from '#/shell/loginCookies.ts';
import { setReporterUser } from '../crashReports.ts';
import { noteOnboardingRestart } from '../onboardingRestart.ts';
import type { AppState } from './types.ts';

/** Keeps the page's look, the login cookies and the crash reports in step with the store. */
export function followState(state: AppState, before: AppState): void {
  const { settings, authUser } = state;
  const hasNewSettings = settings !== null && settings !== before.settings;
  const hasNewUser = authUser !== before.authUser;
  if (hasNewSettings) {
    applyAppearance(settings);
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
