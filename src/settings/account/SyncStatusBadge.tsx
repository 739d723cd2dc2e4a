import { Cloud, CloudAlert, CloudOff, RefreshCw } from 'lucide-react';
import type { ReactNode } from 'react';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';

const STATES: Record<AppData['liveSync'], { text: string; tone: string; icon: ReactNode }> = {
  live: { text: 'Live-Sync aktiv', tone: 'var(--hue-emerald)', icon: <Cloud /> },
  connecting: {
    text: 'Verbindet …',
    tone: 'var(--hue-amber)',
    icon: <RefreshCw className="animate-spin" />,
  },
  error: { text: 'Sync-Fehler', tone: 'var(--hue-red)', icon: <CloudAlert /> },
  off: { text: 'Sync inaktiv', tone: 'var(--hue-grey)', icon: <CloudOff /> },
};

const PARTLY_LIVE = { text: 'Teilweise synchron', tone: 'var(--hue-amber)', icon: <CloudAlert /> };

/** Whether changes of other devices arrive at once. */
export function SyncStatusBadge() {
  const liveSync = useAppStore((state) => state.liveSync);
  const isPartial = useAppStore((state) => state.hasRefusedRecords) && liveSync === 'live';
  const { text, tone, icon } = isPartial ? PARTLY_LIVE : STATES[liveSync];
  return (
    <span className={classNames('flex', liveSync === 'connecting' && 'animate-pulse')}>
      <Badge tone={tone} icon={icon}>
        {text}
      </Badge>
    </span>
  );
}
