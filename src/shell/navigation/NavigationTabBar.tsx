import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { classNames } from '../kit/classNames.ts';
import { useSlidingThumb } from '../kit/useSlidingThumb.ts';
import { useLongPress } from '../touch/useLongPress.ts';
import { MAIN_TABS, type MainTab, type SubPage } from './mainTabs.ts';
import { QuickPickMenu } from './QuickPickMenu.tsx';
import { requestScrollToTop } from './scrollToTop.ts';

interface NavigationTabBarProps {
  /** The label of the active tab. */
  active: string;
  /** The sub-page that is open, if any. It is highlighted instead of the active tab. */
  sub?: SubPage | null;
  className?: string;
}

export function NavigationTabBar({ active, sub, className }: NavigationTabBarProps) {
  const { social } = useFeatureFlags();
  const tabs = MAIN_TABS.filter(({ path }) => social || path !== '/socials');
  const activeIndex = tabs.findIndex(({ label }) => label === active);
  const { track, thumb } = useSlidingThumb<HTMLElement>();
  const [picks, setPicks] = useState<{ tab: MainTab; active: string } | null>(null);
  if (picks && picks.active !== active) setPicks(null);

  return (
    <nav
      ref={track}
      className={classNames('tab-bar glass-bar', className)}
      aria-label="Hauptseiten"
    >
      <span ref={thumb} className="tab-thumb" hidden />
      <TabNeighbourArrow direction="left" page={tabs[activeIndex - 1]} />
      {tabs.map((tab, index) => (
        <TabWithCrumb
          key={tab.path}
          tab={tab}
          isActive={index === activeIndex && !sub}
          sub={index === activeIndex ? sub : null}
          onLongPress={() => setPicks({ tab, active })}
        />
      ))}
      <TabNeighbourArrow
        direction="right"
        page={activeIndex < 0 ? undefined : tabs[activeIndex + 1]}
      />
      {picks && <QuickPickMenu tab={picks.tab} onClose={() => setPicks(null)} />}
    </nav>
  );
}

interface TabProps {
  tab: MainTab;
  isActive: boolean;
  onLongPress: () => void;
}

function TabWithCrumb({ sub, ...tab }: TabProps & { sub?: SubPage | null }) {
  return (
    <>
      <Tab {...tab} />
      {sub && (
        <>
          <ChevronRight aria-hidden="true" />
          <span className="tab-bar-item" aria-current="page" data-selected="">
            <sub.icon aria-hidden="true" />
            <span>{sub.label}</span>
          </span>
        </>
      )}
    </>
  );
}

function Tab({ tab, isActive, onLongPress }: TabProps) {
  const navigate = useNavigate();
  const press = useLongPress(onLongPress, () => {
    if (!isActive) return navigate(tab.path);
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    requestScrollToTop(tab.path);
  });

  return (
    <button
      type="button"
      {...press}
      className="tab-bar-item"
      aria-label={tab.label}
      aria-current={isActive ? 'page' : undefined}
      data-selected={isActive ? '' : undefined}
      // The target for the animation in which a new entry flies to its tab.
      data-fly-target={tab.label.toLowerCase()}
    >
      <tab.icon aria-hidden="true" />
      <span>{tab.label}</span>
    </button>
  );
}

interface TabNeighbourArrowProps {
  direction: 'left' | 'right';
  page?: MainTab;
}

function TabNeighbourArrow({ direction, page }: TabNeighbourArrowProps) {
  const navigate = useNavigate();
  const Icon = direction === 'left' ? ChevronLeft : ChevronRight;
  return (
    <button
      type="button"
      className="tab-bar-arrow"
      disabled={!page}
      aria-label={page && `Zu ${page.label}`}
      aria-hidden={!page}
      onClick={() => page && navigate(page.path)}
    >
      <Icon aria-hidden="true" />
    </button>
  );
}
