import { Suspense, startTransition, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { nextPaint } from '#/data/base/nextPaint.ts';
import { appLink, hasPublicSite, isPublicSiteHost, publicSiteLink } from '#/data/device/hosts.ts';
import { readLoginCookie, setLoginCookie } from '#/data/device/loginCookies.ts';
import { isOnboardingRestarted } from '#/data/device/onboardingRestart.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useLandingLook } from '#/shell/appearance/useLandingLook.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { withPendingInvite } from '#/shell/links/invites.ts';
import { clearOnboardingDraft, readStoredDraft } from './answers/draftStorage.ts';
import { DemoStart } from './welcome/DemoStart.tsx';
import { chosenEntryView, forgetEntryChoice } from './welcome/entryChoice.ts';
import { entryLink, entryViewFor, type PublicEntryView } from './welcome/entryView.ts';
import type { NativeWelcomeScreenProps } from './welcome/NativeWelcomeScreen.tsx';
import { startDemo } from './welcome/useStartDemo.ts';

const OnboardingWizardHost = lazyPart(
  async () => (await import('./wizard/OnboardingWizard.tsx')).OnboardingWizardHost,
);

const LandingPage = lazyPart(async () => (await import('./landing/Landing.tsx')).LandingPage);

const NativeWelcomeScreen = lazyPart(
  async () => (await import('./welcome/NativeWelcomeScreen.tsx')).NativeWelcomeScreen,
);

/** What a visitor without a planner sees: the landing page, the welcome screen or the setup. */
export function PublicEntry() {
  const { pathname, search } = useLocation();
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const setSettings = useAppStore((state) => state.setSettings);
  const [view, setView] = useState(firstView);
  const [hasLeftSetup, setHasLeftSetup] = useState(false);
  useEffect(forgetEntryChoice, []);
  useEffect(() => clearFinishedDraft, []);

  function openSetup(wanted: 'setup' | 'login') {
    if (isPublicSiteHost()) return location.assign(entryLink(wanted, search));
    // The landing page or welcome screen stays until the code of the setup has loaded.
    startTransition(() => setView(wanted));
  }

  function leaveSetup() {
    // An account without a planner gets the welcome screen, to continue the setup or sign out.
    if (isSignedIn && !isOnboardingRestarted()) {
      return startTransition(() => {
        setHasLeftSetup(true);
        setView('landing');
      });
    }
    clearOnboardingDraft();
    if (isOnboardingRestarted()) void setSettings({ onboarded: true });
    else if (hasPublicSite()) location.assign(publicSiteLink('/'));
    else startTransition(() => setView('landing'));
  }

  if (pathname === '/demo') return <DemoStart />;

  // If the app has a marketing site on another host, visitors are sent there instead of seeing the
  // landing page. An account without a finished setup stays here, to continue or leave the setup.
  const isWelcomedElsewhere = view === 'landing' && hasPublicSite();
  if (isWelcomedElsewhere && (isOnboarded || !isSignedIn)) return <PublicSiteRedirect />;

  return (
    <Suspense fallback={null}>
      {view === 'landing' && (!isWelcomedElsewhere || hasLeftSetup) ? (
        <Welcome onStart={() => openSetup('setup')} onLogin={() => openSetup('login')} />
      ) : (
        <OnboardingWizardHost initialShortcut={view === 'login'} onBack={leaveSetup} />
      )}
    </Suspense>
  );
}

/** Loads the code of the first view, and then, except on the marketing site, that of the setup. */
export async function preloadEntry(): Promise<void> {
  if (firstView() !== 'landing') return OnboardingWizardHost.preload();
  if (isNativeApp()) await NativeWelcomeScreen.preload();
  else if (!hasPublicSite()) await LandingPage.preload();
  if (!isPublicSiteHost()) void nextPaint().then(OnboardingWizardHost.preload);
}

function firstView(): PublicEntryView {
  const { pathname: path, search: query } = location;
  const hasSetup = readStoredDraft() !== null || isOnboardingRestarted();
  return chosenEntryView() ?? entryViewFor({ path, query, hasSetup });
}

function Welcome(props: NativeWelcomeScreenProps) {
  const user = useAppStore((state) => state.authUser);
  const name = useAppStore((state) => state.settings?.name);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  useLandingLook();
  // On the landing page, an account without a finished setup could neither go on nor sign out.
  if (isNativeApp() || (user && !isOnboarded)) return <NativeWelcomeScreen {...props} />;

  // This cookie is all that the marketing site can read of the app.
  const cookie = isPublicSiteHost() ? readLoginCookie() : null;
  return (
    <LandingPage
      {...props}
      isLoggedIn={isOnboarded || (cookie?.isLoggedIn ?? false)}
      userName={name || cookie?.userName}
      onDemo={startDemo}
      onGoApp={() => location.assign(isPublicSiteHost() ? appLink('/') : '/')}
    />
  );
}

/** Redirects as soon as it is known whether somebody is signed in. */
function PublicSiteRedirect() {
  const { search } = useLocation();
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const isLeaving = useAppStore((state) => state.loginKnown);

  useEffect(() => {
    if (!isLeaving) return;
    // While the cookie says "logged in", the marketing site only offers the way back to the app.
    if (!isOnboarded) setLoginCookie(false);
    location.replace(publicSiteLink('/') + withPendingInvite(search));
  }, [isLeaving, isOnboarded, search]);

  return (
    <div className="grid min-h-dvh place-items-center bg-[#faf9f6]">
      <span className="spin" role="status" aria-label="Lädt" />
    </div>
  );
}

function clearFinishedDraft() {
  if (useAppStore.getState().settings?.onboarded) clearOnboardingDraft();
}
