/*
 * Turns the state that useSyncState reports into a small badge with a text, a colour and an icon,
 * all looked up in one table.
 */
import { Cloud, CloudAlert, CloudOff, RefreshCw } from 'lucide-react';
import type { ReactNode } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { type SyncState, useSyncState } from './useSyncState.ts';

/**
 * Shared by the two states in which work is under way, 'syncing' and 'connecting'.
 */
const SPINNER = <RefreshCw className="animate-spin" />;

/**
 * The Record type demands an entry for each SyncState, so the lookup below needs no fallback.
 */
const STATES: Record<SyncState, { text: string; tone: string; icon: ReactNode }> = {
  live: { text: 'Live-Sync aktiv', tone: 'var(--hue-emerald)', icon: <Cloud /> },
  syncing: { text: 'Gleicht ab …', tone: 'var(--hue-emerald)', icon: SPINNER },
  connecting: { text: 'Verbindet …', tone: 'var(--hue-amber)', icon: SPINNER },
  partial: { text: 'Teilweise synchron', tone: 'var(--hue-amber)', icon: <CloudAlert /> },
  waiting: { text: 'Abgleich steht aus', tone: 'var(--hue-amber)', icon: <CloudAlert /> },
  error: { text: 'Sync-Fehler', tone: 'var(--hue-red)', icon: <CloudAlert /> },
  offline: { text: 'Offline', tone: 'var(--hue-grey)', icon: <CloudOff /> },
  off: { text: 'Sync inaktiv', tone: 'var(--hue-grey)', icon: <CloudOff /> },
};

/** Whether device and account agree, and changes of other devices arrive at once. */
export function SyncStatusBadge() {
  // While connecting, the whole badge pulses in addition to its turning icon, which sets it apart
  // from 'syncing'.
  const state = useSyncState();
  const { text, tone, icon } = STATES[state];
  return (
    <span className={classNames('flex', state === 'connecting' && 'animate-pulse')}>
      <Badge tone={tone} icon={icon}>
        {text}
      </Badge>
    </span>
  );
}
