import { useEffect, useState } from 'react';
import {
  type Announcement,
  dismissAnnouncement,
  fetchActiveAnnouncement,
  isAnnouncementDismissed,
} from './announcementService.ts';

/** The operators' message, unless the pupil has removed it. */
export function useAnnouncement() {
  const [announcement, setAnnouncement] = useState<Announcement | null>(null);

  useEffect(() => {
    let isCurrent = true;
    void fetchActiveAnnouncement().then((found) => {
      if (isCurrent && found && !isAnnouncementDismissed(found)) setAnnouncement(found);
    });
    return () => {
      isCurrent = false;
    };
  }, []);

  function dismiss() {
    if (announcement) dismissAnnouncement(announcement);
    setAnnouncement(null);
  }

  return { announcement, dismiss };
}
