import { useEffect, useState } from 'react';
import { getLiveActivitySupport, type LiveActivitySupport } from './liveActivityPlugin.ts';

/** Until the device has responded, live activities are reported as unavailable. */
export function useLiveActivitySupport(): LiveActivitySupport {
  const [support, setSupport] = useState({ available: false, enabledBySystem: false });
  useEffect(() => {
    void getLiveActivitySupport().then(setSupport);
  }, []);
  return support;
}
