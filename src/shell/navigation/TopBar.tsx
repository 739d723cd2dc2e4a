import { ArrowLeft, ChevronRight, Search, Settings } from 'lucide-react';
import { NavLink, useNavigate } from 'react-router';
import { useGoBack } from '../hooks/useGoBack.ts';
import { useMediaQuery } from '../hooks/useMediaQuery.ts';
import { classNames } from '../kit/classNames.ts';
import { isLegalPath, isSubPage } from '../links/paths.ts';
import { StatusPills } from '../pills/StatusPills.tsx';
import { resolveSubPage, type SubPage, tabLabelForPath } from './mainTabs.ts';
import { NavigationTabBar } from './NavigationTabBar.tsx';

interface TopBarProps {
  path: string;
  isOnboarded: boolean;
  onSearch: () => void;
}

/** Floats over the pages: the way back and the status pills, the tabs, search and settings. */
export function TopBar({ path, isOnboarded, onSearch }: TopBarProps) {
  const isSub = isSubPage(path);
  const hasButtons = isOnboarded && (!isSub || resolveSubPage(path) !== null);

  return (
    <header className={classNames('top-bar', isSub && 'max-md:grid-cols-[auto_1fr_auto]')}>
      <div className={classNames('flex min-w-0 gap-2', !isSub && 'max-md:hidden')}>
        {isSub && (
          <BackButton fallback={isOnboarded && isLegalPath(path) ? '/einstellungen' : '/'} />
        )}
        <StatusPills includeActivities={!isSub} />
      </div>
      {isOnboarded && path !== '/lernen/fokus' && <Tabs path={path} />}
      {hasButtons && <TopBarButtons onSearch={onSearch} />}
    </header>
  );
}

function BackButton({ fallback }: { fallback: string }) {
  const goBack = useGoBack();
  return (
    <button
      type="button"
      className="bar-button glass-bar"
      aria-label="Zurück"
      onClick={() => goBack(fallback)}
    >
      <ArrowLeft aria-hidden="true" />
    </button>
  );
}

function Tabs({ path }: { path: string }) {
  const hasRoomForTabs = useMediaQuery('(min-width: 1024px)');
  const sub = resolveSubPage(path);
  if (!sub) return <NavigationTabBar active={tabLabelForPath(path)} />;
  if (!hasRoomForTabs) return <SubPageBackPill sub={sub} />;
  return <NavigationTabBar active={sub.parent.label} sub={sub} />;
}

/** Below 1024 px, names the main page that a sub-page belongs to, and leads back to it. */
function SubPageBackPill({ sub }: { sub: SubPage }) {
  const navigate = useNavigate();
  const { parent, label, short } = sub;
  return (
    <button type="button" className="back-pill glass-bar" onClick={() => navigate(parent.path)}>
      <span className="vh">Zurück zu {parent.label}, hier: </span>
      <span className="contents" aria-hidden="true">
        <parent.icon aria-hidden="true" />
        <span className="max-[429.98px]:hidden">{parent.label}</span>
      </span>
      <ChevronRight className="w-[14px] opacity-60" aria-hidden="true" />
      <span className="back-pill-here">
        <sub.icon aria-hidden="true" />
        <span className="max-[429.98px]:hidden">{label}</span>
        <span className="min-[430px]:hidden">{short}</span>
      </span>
    </button>
  );
}

function TopBarButtons({ onSearch }: { onSearch: () => void }) {
  return (
    <div className="flex gap-[4px] min-[380px]:gap-[6px] md:col-start-3 md:justify-self-end">
      <button
        type="button"
        className="bar-button glass-bar"
        aria-label="Suchen"
        title="Suchen (⌘K)"
        onClick={onSearch}
      >
        <Search aria-hidden="true" />
      </button>
      <NavLink className="bar-button glass-bar" aria-label="Einstellungen" to="/einstellungen">
        <Settings aria-hidden="true" />
      </NavLink>
    </div>
  );
}
