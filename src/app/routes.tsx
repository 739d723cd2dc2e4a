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

/** How long the previous page stays, at most, while the code of the next one loads. */
const PLACEHOLDER_DELAY_MS = 300;

interface AppRoute {
  /** ":name" stands for one segment, a final "/*" for any remainder. */
  path: string;
  element: ReactElement;
  /** Only set for a lazy-loaded page. */
  preload?: () => Promise<void>;
}

const legalPages = () => import('#/onboarding/legal/LegalPages.tsx');

/** Every path except `/eltern`: `AppRoot.tsx` shows the parents' page without this table. */
export const APP_ROUTES: AppRoute[] = [
  { path: '/', ...lazyPage(() => import('#/planner/HomePage.tsx'), 'HomePage') },
  { path: '/admin', element: <AdminRedirectPage /> },
  { path: '/ki-admin', element: <AdminRedirectPage /> },
  { path: '/planen', ...lazyPage(() => import('#/planner/PlannerPage.tsx'), 'PlannerPage') },
  { path: '/stundenplan', element: <Redirect to="/einstellungen?section=schedule" /> },
  { path: '/noten', ...lazyPage(() => import('#/grades/GradesPage.tsx'), 'GradesPage') },
  {
    path: '/noten/:subjectId',
    ...lazyPage(() => import('#/grades/SubjectDetailPage.tsx'), 'SubjectDetailPage'),
  },
  {
    path: '/lernen',
    ...lazyPage(() => import('#/learning/LearningHubPage.tsx'), 'LearningHubPage'),
  },
  {
    path: '/lernen/fokus',
    ...lazyPage(() => import('#/learning/FocusTimerPage.tsx'), 'FocusTimerPage'),
  },
  {
    path: '/lernen/statistik',
    ...lazyPage(() => import('#/learning/StatisticsPage.tsx'), 'StatisticsPage'),
  },
  { path: '/karteikarten', ...lazyPage(() => import('#/learning/DecksPage.tsx'), 'DecksPage') },
  {
    path: '/karteikarten/:deckId',
    ...lazyPage(() => import('#/learning/DeckDetailPage.tsx'), 'DeckDetailPage'),
  },
  { path: '/karten', ...lazyPage(() => import('#/learning/SharedDeckPage.tsx'), 'SharedDeckPage') },
  {
    path: '/karten/*',
    ...lazyPage(() => import('#/learning/SharedDeckPage.tsx'), 'SharedDeckPage'),
  },
  { path: '/socials', ...lazyPage(() => import('#/social/SocialsPage.tsx'), 'SocialsRoute') },
  {
    path: '/freunde/:id',
    ...lazyPage(() => import('#/social/FriendProfilePage.tsx'), 'FriendProfilePage'),
  },
  {
    path: '/profil',
    ...lazyPage(() => import('#/social/FriendProfilePage.tsx'), 'FriendProfilePage'),
  },
  {
    path: '/einstellungen',
    ...lazyPage(() => import('#/settings/SettingsPage.tsx'), 'SettingsPage'),
  },
  { path: '/settings', element: <SettingsAliasRedirect /> },
  { path: '/join', element: <Redirect to="/" /> },
  { path: '/download', element: <DownloadRedirect /> },
  { path: '/demo', element: <Redirect to="/" /> },
  { path: '/login', element: <Redirect to="/" /> },
  { path: '/setup', element: <Redirect to="/" /> },
  { path: '/registrieren', element: <Redirect to="/" /> },
  { path: '/onboarding', element: <Redirect to="/" /> },
  {
    path: '/passwort-neu',
    ...lazyPage(() => import('#/onboarding/password/PasswordResetPage.tsx'), 'PasswordResetPage'),
  },
  { path: '/landing', element: <PublicEntry /> },
  { path: '/homepage', element: <Redirect to="/landing" /> },
  { path: '/impressum', ...lazyPage(legalPages, 'ImprintPage') },
  { path: '/datenschutz', ...lazyPage(legalPages, 'PrivacyPage') },
  { path: '/datenschutz/app', ...lazyPage(legalPages, 'AppPrivacyPage') },
  { path: '/datenschutz/web', ...lazyPage(legalPages, 'WebPrivacyPage') },
  // Shows all controls of the kit, for developers.
  ...(import.meta.env.DEV
    ? [{ path: '/kit', ...lazyPage(() => import('#/shell/gallery/KitPage.tsx'), 'KitPage') }]
    : []),
];

/** Undefined for an unknown path. */
export function routeFor(pathname: string): AppRoute | undefined {
  return APP_ROUTES.find((route) => matchPath(route.path, pathname));
}

/** The page of the route with exactly this path pattern. */
export function pageAt(path: string): ReactElement {
  return APP_ROUTES.find((route) => route.path === path)?.element ?? <NotFoundPage />;
}

/** A lazy-loaded page, by the name of its export. If it crashes, the navigation stays. */
function lazyPage<Name extends string>(
  load: () => Promise<Record<Name, ComponentType>>,
  name: Name,
): Omit<AppRoute, 'path'> {
  const Page = lazyPart(async () => (await load())[name]);
  // Each page has its own component, so that React never keeps the error of the previous page.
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

/** Replaces the current address, including its query and fragment. */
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
