import { useEffect, useState } from 'react';
import { getLiveActivitySupport, type LiveActivitySupport } from './liveActivityPlugin.ts';

/** Returns that live activities are unavailable until the device has responded. */
export function useLiveActivitySupport(): LiveActivitySupport {
  const [support, setSupport] = useState({ available: false, enabledBySystem: false });
  useEffect(() => {
    void getLiveActivitySupport().then(setSupport);
  }, []);
  return support;
}
