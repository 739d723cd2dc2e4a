import { Suspense, useEffect, useState } from 'react';
import { useNavigate, useRoutes } from 'react-router';
import { SearchPalette } from '#/assistant/search/palette/SearchPalette.tsx';
import { useSearchHotkey } from '#/assistant/search/palette/useSearchHotkey.ts';
import { nextIdle } from '#/data/base/nextIdle.ts';
import { regionNeedsSubdivision } from '#/data/calendar/holidays.ts';
import { isIncomplete } from '#/data/device/plannerOwner.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { type LookBack, useLookBack } from '#/data/hooks/useLookBack.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParkedDeckImport } from '#/learning/sharing/useParkedDeckImport.ts';
import { usePublishedStudy } from '#/learning/stats/usePublishedStudy.ts';
import { StudySessionHost } from '#/learning/study/session/StudySessionHost.tsx';
import { HomeDialogHost } from '#/planner/home/dialogs/HomeDialogHost.tsx';
import { AdmissionToast } from '#/schools/groups/AdmissionToast.tsx';
import { LastYearBanner } from '#/schools/newYear/LastYearBanner.tsx';
import { NewSchoolYearWizardPortal } from '#/schools/newYear/NewSchoolYearWizardPortal.tsx';
import {
  type RequiredYearWizard,
  useRequiredYearWizard,
} from '#/schools/newYear/useRequiredYearWizard.ts';
import { useProfileLookSync } from '#/shell/appearance/useProfileLookSync.ts';
import { HomeWallpaperLayer } from '#/shell/appearance/WallpaperLayer.tsx';
import { AgeGateDialog } from '#/shell/consent/AgeGateDialog.tsx';
import { useApplyConfirmedBirthDate } from '#/shell/consent/useApplyConfirmedBirthDate.ts';
import { useIsAgeUnknown } from '#/shell/consent/useIsAgeUnknown.ts';
import { useGoBack } from '#/shell/hooks/useGoBack.ts';
import { usePutOff } from '#/shell/hooks/usePutOff.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { isFullHeightPage, isLegalPath, isPublicPath, isSubPage } from '#/shell/links/paths.ts';
import { AtRest } from '#/shell/navigation/AtRest.tsx';
import { MAIN_TAB_PATHS } from '#/shell/navigation/mainTabs.ts';
import { PageArrival } from '#/shell/navigation/PageArrival.tsx';
import { PageCarousel } from '#/shell/navigation/PageCarousel.tsx';
import { TopBar } from '#/shell/navigation/TopBar.tsx';
import { DemoModeBanner } from '#/shell/pills/DemoModeBanner.tsx';
import { IncompletePlannerBanner } from '#/shell/pills/IncompletePlannerBanner.tsx';
import { LookBackBanner } from '#/shell/pills/LookBackBanner.tsx';
import { SessionEndedBanner } from '#/shell/pills/SessionEndedBanner.tsx';
import { RegionPromptDialog } from '#/shell/start/RegionPromptDialog.tsx';
import { useSwipeBack } from '#/shell/touch/useSwipeBack.ts';
import { useFriendLists } from '#/social/friends/useFriendLists.ts';
import { useWaitingInvite } from '#/social/invites/useWaitingInvite.ts';
import { useFriendsPresence } from '#/social/presence/useFriendsPresence.ts';
import { useUnsentPicture } from '#/social/profile/useUnsentPicture.ts';
import { SecondYearBanner } from '#/timetable/editor/SecondYearBanner.tsx';
import { useFirstYearsTimetable } from '#/timetable/editor/useFirstYearsTimetable.ts';
import { useLessonLiveActivity } from '#/timetable/liveActivity/useLessonLiveActivity.ts';
import { APP_ROUTES, pageAt, routeFor } from './routes.tsx';

const HomeCapture = lazyPart(
  async () => {
    await nextIdle();
    return (await import('#/assistant/capture/HomeCapture.tsx')).HomeCapture;
  },
  () => null,
);

const InviteDialog = lazyPart(
  async () => (await import('#/social/invites/InviteDialog.tsx')).InviteDialog,
  () => null,
);

const TAB_PAGES = MAIN_TAB_PATHS.map(pageAt);

export interface MainFrameProps {
  path: string;
  query: string;
  /** False for a visitor who reads a public page. */
  isOnboarded: boolean;
}

/** The planner: the floating top bar, the page and what may be shown over it. */
export function MainFrame({ path, query, isOnboarded }: MainFrameProps) {
  const [isSearchOpen, setIsSearchOpen] = useState(false);
  const lookBack = useBannerLookBack(path);
  const isDemo = useIsDemoMode() && !lookBack;
  const isPlanner = isOnboarded && !isPublicPath(path, query);
  const { wizard, notice } = useRequiredYearWizard();
  const hasSessionEnded = useAppStore((state) => state.sessionEnded) && isPlanner && !lookBack;
  const isArriving = useIsPlannerArriving() && isPlanner && !lookBack;
  const hasRoom = isPlanner && !lookBack && !hasSessionEnded && !isArriving;
  const lastYearNotice = hasRoom ? notice : null;
  const firstYearsTimetable = useFirstYearsTimetable();
  const oldLevels = hasRoom && !isDemo ? firstYearsTimetable : null;
  const goBack = useGoBack();
  useSwipeBack(isSubPage(path), goBack);
  useSearchHotkey(() => setIsSearchOpen(isOnboarded));
  useProfileLookSync();
  useApplyConfirmedBirthDate();
  useParkedDeckImport();
  useLessonLiveActivity();
  useFriendLists();
  useFriendsPresence();
  usePublishedStudy();
  useUnsentPicture();

  return (
    <>
      {(isOnboarded || isLegalPath(path)) && (
        <TopBar path={path} isOnboarded={isOnboarded} onSearch={() => setIsSearchOpen(true)} />
      )}
      {isDemo && isOnboarded && <DemoModeBanner />}
      {lookBack && <LookBackBanner {...lookBack} />}
      {hasSessionEnded && <SessionEndedBanner />}
      {isArriving && <IncompletePlannerBanner />}
      {lastYearNotice && <LastYearBanner {...lastYearNotice} />}
      {oldLevels && <SecondYearBanner levels={oldLevels} />}
      {/* The pages begin below the banner (`FrameBanner`). */}
      <main className="app-main h-dvh overflow-hidden [--safe-top:calc(env(safe-area-inset-top,0px)+var(--banner-space,0px))]">
        <div className="aurora-layer" />
        <div className="pattern-layer" />
        <HomeWallpaperLayer />
        <div className="blobs-layer" />
        <HomeDialogHost>
          <Pages path={path} />
          {isOnboarded && (
            <SearchPalette open={isSearchOpen} onClose={() => setIsSearchOpen(false)} />
          )}
        </HomeDialogHost>
      </main>
      <StudySessionHost />

      {isOnboarded && (
        <>
          <InvitePrompt />
          <AdmissionToast />
          {isPlanner && <MissingFactsPrompts yearWizard={wizard} />}
        </>
      )}
    </>
  );
}

/** Whether the first sync on this device has yet to bring the account's records. */
function useIsPlannerArriving(): boolean {
  return useAppStore(
    ({ authUser, lastSyncedAt }) => authUser !== null && lastSyncedAt === null && isIncomplete(),
  );
}

function useBannerLookBack(path: string): LookBack | null {
  const lookBack = useLookBack();
  const isShownByTabs = path === '/noten' && lookBack?.kind === 'half-year';
  return isShownByTabs ? null : lookBack;
}

/** The current page. The five main pages keep their state while another page is shown. */
function Pages({ path }: { path: string }) {
  const navigate = useNavigate();
  const tabIndex = MAIN_TAB_PATHS.indexOf(path);
  const [lastTab, setLastTab] = useState(tabIndex);
  if (tabIndex >= 0 && tabIndex !== lastTab) setLastTab(tabIndex);
  const hasTabs = lastTab >= 0;
  useEffect(() => {
    if (!hasTabs) return;
    // Delayed, so as not to slow down the first taps on the home page.
    const timer = setTimeout(preloadTabPages, 1000);
    return () => clearTimeout(timer);
  }, [hasTabs]);

  return (
    <>
      {hasTabs && (
        <AtRest isResting={tabIndex < 0}>
          <PageCarousel activeIndex={lastTab} onNavigate={navigate} pages={TAB_PAGES}>
            <Suspense fallback={null}>
              <HomeCapture path={MAIN_TAB_PATHS[lastTab]} />
            </Suspense>
          </PageCarousel>
        </AtRest>
      )}
      {/* Always mounted: a new `Suspense` would show an empty page while the next one loads. */}
      <Suspense fallback={null}>
        {/* The key makes each page start scrolled to its top. */}
        {tabIndex < 0 && <RoutedPage key={path} isScrolling={!isFullHeightPage(path)} />}
      </Suspense>
      {/* In a swipe, the page's own `PageArrival` runs too early: before the address changes. */}
      {tabIndex >= 0 && <PageArrival key={path} />}
    </>
  );
}

/** Loads the main pages in advance, since a swipe shows the next one at once. */
async function preloadTabPages(): Promise<void> {
  // One after the other: loading the dozens of files of all pages at once would delay taps.
  for (const path of MAIN_TAB_PATHS) await routeFor(path)?.preload?.();
}

function RoutedPage({ isScrolling }: { isScrolling: boolean }) {
  const page = useRoutes(APP_ROUTES);
  return <div className={classNames('h-full', isScrolling && 'overflow-y-auto')}>{page}</div>;
}

function InvitePrompt() {
  const [invite, putAside] = useWaitingInvite();
  const [hasHadInvite, setHasHadInvite] = useState(false);
  if (invite && !hasHadInvite) setHasHadInvite(true);
  return (
    <Suspense fallback={null}>
      {hasHadInvite && <InviteDialog invite={invite} open={invite !== null} onClose={putAside} />}
    </Suspense>
  );
}

/** Asks one question at a time: the federal state, the new school year, then the age. */
function MissingFactsPrompts({ yearWizard }: { yearWizard: RequiredYearWizard['wizard'] }) {
  const [isRegionPutOff, putOffRegion] = usePutOff('region.promptDismissed');
  const [isAgePutOff, putOffAge] = usePutOff('birthDate.promptDismissed');
  const isRegionUnknown = useAppStore((state) => regionNeedsSubdivision(state.settings?.region));
  const isAgeUnknown = useIsAgeUnknown();
  const isRegionDue = isRegionUnknown && !isRegionPutOff;
  const isAgeDue = isAgeUnknown && !isAgePutOff && !isRegionDue && !yearWizard.open;
  return (
    <>
      <RegionPromptDialog open={isRegionDue} onClose={putOffRegion} />
      <AgeGateDialog open={isAgeDue} onClose={putOffAge} />
      <NewSchoolYearWizardPortal {...yearWizard} />
    </>
  );
}
