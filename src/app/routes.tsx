import { type ComponentType, type ReactElement, Suspense } from 'react';
import { matchPath, Navigate, useLocation } from 'react-router';
import { isPublicSiteHost } from '#/data/device/hosts.ts';
import { PublicEntry } from '#/onboarding/PublicEntry.tsx';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { SkeletonRows } from '#/shell/kit/Skeleton.tsx';
import { PageArrival } from '#/shell/navigation/PageArrival.tsx';
import { AdminRedirectPage } from '#/shell/start/AdminRedirectPage.tsx';
import { ErrorBoundary } from '#/shell/start/ErrorBoundary.tsx';
import { NotFoundPage } from '#/shell/start/NotFoundPage.tsx';

/** How long the last page stays while the code of the next one loads. */
const PLACEHOLDER_DELAY_MS = 300;

interface AppRoute {
  /** ":name" stands for one segment, a final "/*" for any remainder. */
  path: string;
  element: ReactElement;
  /** Only set for a lazy-loaded page. */
  preload?: () => Promise<void>;
}

/** Every path of the app. */
export const APP_ROUTES: AppRoute[] = [
  { path: '/', ...lazyPage(loadHomePage) },
  { path: '/admin', element: <AdminRedirectPage /> },
  { path: '/ki-admin', element: <AdminRedirectPage /> },
  { path: '/planen', ...lazyPage(loadPlannerPage) },
  { path: '/stundenplan', element: <Redirect to="/einstellungen?section=schedule" /> },
  { path: '/noten', ...lazyPage(loadGradesPage) },
  { path: '/noten/:subjectId', ...lazyPage(loadSubjectPage) },
  { path: '/lernen', ...lazyPage(loadLearningHubPage) },
  { path: '/lernen/fokus', ...lazyPage(loadFocusTimerPage) },
  { path: '/lernen/statistik', ...lazyPage(loadStatisticsPage) },
  { path: '/karteikarten', ...lazyPage(loadDecksPage) },
  { path: '/karteikarten/:deckId', ...lazyPage(loadDeckPage) },
  { path: '/karten', ...lazyPage(loadSharedDeckPage) },
  { path: '/karten/*', ...lazyPage(loadSharedDeckPage) },
  { path: '/socials', ...lazyPage(loadSocialsPage) },
  { path: '/freunde/:id', ...lazyPage(loadProfilePage) },
  { path: '/profil', ...lazyPage(loadProfilePage) },
  { path: '/einstellungen', ...lazyPage(loadSettingsPage) },
  { path: '/settings', element: <SettingsAliasRedirect /> },
  { path: '/join', element: <Redirect to="/" /> },
  { path: '/download', element: <DownloadRedirect /> },
  { path: '/demo', element: <Redirect to="/" /> },
  { path: '/login', element: <Redirect to="/" /> },
  { path: '/setup', element: <Redirect to="/" /> },
  { path: '/registrieren', element: <Redirect to="/" /> },
  { path: '/onboarding', element: <Redirect to="/" /> },
  { path: '/passwort-neu', ...lazyPage(loadPasswordResetPage) },
  { path: '/landing', element: <PublicEntry /> },
  { path: '/homepage', element: <Redirect to="/landing" /> },
  { path: '/impressum', ...legalPage('ImprintPage') },
  { path: '/datenschutz', ...legalPage('PrivacyPage') },
  { path: '/datenschutz/app', ...legalPage('AppPrivacyPage') },
  { path: '/datenschutz/web', ...legalPage('WebPrivacyPage') },
  // The blocks of the kit side by side, for those who build with them.
  ...(import.meta.env.DEV ? [{ path: '/kit', ...lazyPage(loadKitPage) }] : []),
];

/** Undefined for an unknown path. */
export function routeFor(pathname: string): AppRoute | undefined {
  return APP_ROUTES.find((route) => matchPath(route.path, pathname));
}

/** The page of one entry of the table, named by its pattern. */
export function pageAt(path: string): ReactElement {
  return APP_ROUTES.find((route) => route.path === path)?.element ?? <NotFoundPage />;
}

/** A lazy-loaded page. When it crashes, the navigation stays. */
function lazyPage(load: () => Promise<ComponentType>): Omit<AppRoute, 'path'> {
  const Page = lazyPart(load);
  // A component for each page, so that React never keeps the error of one for the next.
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each page
  const GuardedPage = () => (
    <ErrorBoundary>
      <Suspense fallback={<PagePlaceholder />}>
        <Page />
        <PageArrival />
      </Suspense>
    </ErrorBoundary>
  );
  const PageOrPlaceholder = lazyPart(async () => {
    const delay = new Promise((resolve) => setTimeout(resolve, PLACEHOLDER_DELAY_MS));
    await Promise.race([Page.preload(), delay]);
    return GuardedPage;
  });

  async function preload() {
    await Page.preload();
    await PageOrPlaceholder.preload();
  }
  return { element: <PageOrPlaceholder />, preload };
}

function PagePlaceholder() {
  return (
    <PageLayout hideHeader>
      <SkeletonRows count={5} />
    </PageLayout>
  );
}

function legalPage(name: keyof typeof import('#/onboarding/legal/LegalPages.tsx')) {
  return lazyPage(async () => (await import('#/onboarding/legal/LegalPages.tsx'))[name]);
}

async function loadKitPage() {
  return (await import('#/shell/gallery/KitPage.tsx')).KitPage;
}

async function loadHomePage() {
  return (await import('#/planner/HomePage.tsx')).HomePage;
}

async function loadPlannerPage() {
  return (await import('#/planner/PlannerPage.tsx')).PlannerPage;
}

async function loadGradesPage() {
  return (await import('#/grades/GradesPage.tsx')).GradesPage;
}

async function loadSubjectPage() {
  return (await import('#/grades/SubjectDetailPage.tsx')).SubjectDetailPage;
}

async function loadDecksPage() {
  return (await import('#/learning/DecksPage.tsx')).DecksPage;
}

async function loadDeckPage() {
  return (await import('#/learning/DeckDetailPage.tsx')).DeckDetailPage;
}

async function loadSharedDeckPage() {
  return (await import('#/learning/SharedDeckPage.tsx')).SharedDeckPage;
}

async function loadProfilePage() {
  return (await import('#/social/FriendProfilePage.tsx')).FriendProfilePage;
}

async function loadSocialsPage() {
  return (await import('#/social/SocialsPage.tsx')).SocialsRoute;
}

async function loadLearningHubPage() {
  return (await import('#/learning/LearningHubPage.tsx')).LearningHubPage;
}

async function loadFocusTimerPage() {
  return (await import('#/learning/FocusTimerPage.tsx')).FocusTimerPage;
}

async function loadStatisticsPage() {
  return (await import('#/learning/StatisticsPage.tsx')).StatisticsPage;
}

async function loadSettingsPage() {
  return (await import('#/settings/SettingsPage.tsx')).SettingsPage;
}

async function loadPasswordResetPage() {
  return (await import('#/onboarding/password/PasswordResetPage.tsx')).PasswordResetPage;
}

/** Takes the place of the address that led here, whose query and fragment are gone then. */
function Redirect({ to }: { to: string }) {
  return <Navigate to={to} replace />;
}

function SettingsAliasRedirect() {
  const { search } = useLocation();
  return <Redirect to={`/einstellungen${search}`} />;
}

function DownloadRedirect() {
  return <Redirect to={isPublicSiteHost() ? '/#download' : '/einstellungen?section=about'} />;
}
