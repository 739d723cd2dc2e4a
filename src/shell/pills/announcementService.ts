import { readPublicRows } from '#/data/clients/backend.ts';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';

const ANNOUNCEMENT_DISMISS_KEY_PREFIX = 'dismissed-announcement-';

/** A message from the operators to everybody. */
export interface Announcement {
  id: string;
  message: string;
  /** Whether the pupil can remove it for good. */
  dismissible: boolean;
}

/** The newest active announcement. A failure is not shown to the pupil. */
export async function fetchActiveAnnouncement(): Promise<Announcement | null> {
  try {
    const rows = await readPublicRows<Announcement>(
      'announcements?active=eq.true&order=created_at.desc&limit=1',
    );
    // A backend of an older version lacks the column `dismissible`.
    return rows?.[0] ? { ...rows[0], dismissible: rows[0].dismissible ?? true } : null;
  } catch (error) {
    console.warn('fetchActiveAnnouncement error:', error);
    return null;
  }
}

export function isAnnouncementDismissed({ id, dismissible }: Announcement): boolean {
  return dismissible && readStored(ANNOUNCEMENT_DISMISS_KEY_PREFIX + id) === '1';
}

export function dismissAnnouncement({ id }: Announcement): void {
  writeStored(ANNOUNCEMENT_DISMISS_KEY_PREFIX + id, '1');
}
