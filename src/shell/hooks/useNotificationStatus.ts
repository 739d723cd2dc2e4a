import { useEffect, useState } from 'react';
import {
  type NotificationStatus,
  readNotificationStatus,
} from '#/data/services/notificationPermissionService.ts';

/** Reads the status again when the pupil returns, perhaps from the system's settings. */
export function useNotificationStatus() {
  const [status, setStatus] = useState<NotificationStatus>('idle');

  useEffect(() => {
    let isCurrent = true;
    function read() {
      if (document.hidden) return;
      readNotificationStatus().then(
        (found) => isCurrent && setStatus(found),
        (error) => console.warn('readNotificationStatus error:', error),
      );
    }
    read();
    document.addEventListener('visibilitychange', read);
    return () => {
      isCurrent = false;
      document.removeEventListener('visibilitychange', read);
    };
  }, []);

  return [status, setStatus] as const;
}
