import { useEffect, useState } from 'react';
import { getLiveActivitySupport, type LiveActivitySupport } from './liveActivityPlugin.ts';

/** Not available until the device has answered. */
export function useLiveActivitySupport(): LiveActivitySupport {
  const [support, setSupport] = useState({ available: false, enabledBySystem: false });
  useEffect(() => {
    void getLiveActivitySupport().then(setSupport);
  }, []);
  return support;
}
