import type { RealtimeChannel, RealtimePostgresChangesPayload } from '@supabase/supabase-js';
import { newId } from '../base/newId.ts';
import { type BackendClient, openBackend } from '../clients/backend.ts';
import type { SyncedRecord } from '../model/records.ts';
import type { AppSettings } from '../model/settings.ts';
import { type CloudRow, SYNCED_TABLES } from './cloudRows.ts';

export type ChannelStatus = 'connecting' | 'connected' | 'error' | 'closed';

interface LiveHandlers {
  onUpsert: (table: string, record: SyncedRecord) => void;
  onDelete: (table: string, id: string) => void;
  onSettings: (settings: AppSettings) => void;
  /** Shared homework may have changed. `deletedId` may be homework that the pupil never had. */
  onSharedTasks?: (deletedId?: string) => void;
  /** A friendship or friend request of the pupil was added, changed or removed. */
  onFriendships?: () => void;
  /** Somebody else has decided something about the pupil: a parent, or the class. */
  onDecision?: () => void;
  onStatusChange?: (status: ChannelStatus) => void;
}

const CHANNEL_STATUS: Record<string, ChannelStatus | undefined> = {
  SUBSCRIBED: 'connected',
  CHANNEL_ERROR: 'error',
  TIMED_OUT: 'error',
  CLOSED: 'closed',
};

const openSyncChannels: RealtimeChannel[] = [];

/**
 * Listens to changes of shared homework and of the pupil's records, settings and friendships, and to
 * what others decide about the pupil. Changes that this device made are reported, too. There is one
 * channel for everything: the backend limits how many are joined at a time.
 */
export async function subscribeSyncChannel(userId: string, handlers: LiveHandlers): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  await unsubscribeSyncChannels();
  handlers.onStatusChange?.('connecting');

  // A new name each time, since an earlier channel may still be closing.
  const channel = backend.channel(`sync:all:${userId}:${newId()}`);
  for (const table of SYNCED_TABLES) {
    onRowChange<CloudRow>(channel, table, userId, (change) => {
      if (change.eventType === 'DELETE') {
        if (change.old.id) handlers.onDelete(table, change.old.id);
      } else if (change.new.data) {
        handlers.onUpsert(table, change.new.data);
      }
    });
  }
  onRowChange<{ data: AppSettings }>(channel, 'user_settings', userId, (change) => {
    if (change.eventType !== 'DELETE' && change.new.data) handlers.onSettings(change.new.data);
  });
  const { onSharedTasks, onFriendships, onDecision } = handlers;
  if (onSharedTasks) {
    const filter = { event: '*', schema: 'public', table: 'shared_tasks' } as const;
    channel.on<{ id: string }>('postgres_changes', filter, (change) =>
      onSharedTasks(change.eventType === 'DELETE' ? change.old.id : undefined),
    );
  }

  for (const side of onFriendships ? ['requester', 'addressee'] : []) {
    onRowChange(channel, 'friendships', userId, () => onFriendships?.(), side);
  }

  if (onDecision) onRowChange(channel, 'decisions', userId, onDecision);

  openSyncChannels.push(channel);
  channel.subscribe((channelStatus) => {
    const status = CHANNEL_STATUS[channelStatus];
    // The status of a channel that was replaced says nothing about the current one.
    if (status && openSyncChannels.includes(channel)) handlers.onStatusChange?.(status);
  });
}

export async function unsubscribeSyncChannels(): Promise<void> {
  const channels = openSyncChannels.splice(0);
  if (channels.length === 0) return;
  const backend = (await openBackend()) as BackendClient;
  for (const channel of channels) void backend.removeChannel(channel);
}

function onRowChange<Row extends object>(
  channel: RealtimeChannel,
  table: string,
  userId: string,
  handle: (change: RealtimePostgresChangesPayload<Row>) => void,
  column = 'user_id',
): void {
  const filter = { event: '*', schema: 'public', table, filter: `${column}=eq.${userId}` } as const;
  channel.on<Row>('postgres_changes', filter, (change) => {
    // An unsubscribed channel still delivers changes until it has closed.
    if (change.table === table && openSyncChannels.includes(channel)) handle(change);
  });
}
