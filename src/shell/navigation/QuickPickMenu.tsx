import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { useLayer } from '../layers/useLayer.ts';
import { type MainTab, TAB_QUICK_PICKS } from './mainTabs.ts';
import { quickPickCenter } from './quickPickCenter.ts';

/** The shortcuts of a tab, shown below the bar in which the menu is rendered. */
export function QuickPickMenu({ tab, onClose }: { tab: MainTab; onClose: () => void }) {
  const navigate = useNavigate();
  const menu = useRef<HTMLDivElement>(null);
  const close = useEffectEvent(onClose);
  useLayer(true, onClose);

  useLayoutEffect(() => {
    const place = () => placeUnderTab(menu.current, tab);
    place();
    window.addEventListener('resize', place);
    return () => window.removeEventListener('resize', place);
  }, [tab]);

  useEffect(() => {
    const closeOutside = (event: PointerEvent) => {
      if (!menu.current?.contains(event.target as Node)) close();
    };
    document.addEventListener('pointerdown', closeOutside);
    return () => document.removeEventListener('pointerdown', closeOutside);
  }, []);

  return (
    <div ref={menu} className="quick-picks">
      <p className="caps p-[8px_12px_6px]">Schnellwahl</p>
      {TAB_QUICK_PICKS[tab.label].map(({ label, to, icon: Icon }) => (
        <button
          key={to}
          type="button"
          onClick={() => {
            onClose();
            navigate(to);
          }}
        >
          <Icon aria-hidden="true" />
          {label}
        </button>
      ))}
    </div>
  );
}

/** Sets the position on the element, so that nothing renders when the window changes its size. */
function placeUnderTab(menu: HTMLElement | null, tab: MainTab) {
  const bar = menu?.parentElement;
  const button = bar?.querySelector<HTMLElement>(`[data-fly-target="${tab.label.toLowerCase()}"]`);
  if (!menu || !bar || !button) return;
  const tabCenter = button.offsetLeft + button.offsetWidth / 2;
  menu.style.left = `${quickPickCenter(tabCenter, bar.offsetWidth)}px`;
}
