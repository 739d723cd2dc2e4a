import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import {
  type Announcement,
  dismissAnnouncement,
  fetchActiveAnnouncement,
  isAnnouncementDismissed,
} from './announcementService.ts';

/** The operators' message, unless the pupil has removed it. */
export function useAnnouncement() {
  const [announcement, setAnnouncement] = useState<Announcement | null>(null);

  useEffect(
    () =>
      takeAnswer(fetchActiveAnnouncement(), (found) => {
        if (found && !isAnnouncementDismissed(found)) setAnnouncement(found);
      }),
    [],
  );

  function dismiss() {
    if (announcement) dismissAnnouncement(announcement);
    setAnnouncement(null);
  }

  return { announcement, dismiss };
}
