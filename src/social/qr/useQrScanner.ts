import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAction } from '#/shell/hooks/useAction.ts';
import { savePendingInvite } from '#/shell/links/invites.ts';
import { haptics } from '#/shell/touch/haptics.ts';
import { type CameraFacing, closeCamera, openCamera } from './cameraService.ts';
import { readQrCodeFromFile } from './qrReaderService.ts';
import { classifyScan, type QrScanResult } from './scanResult.ts';

/** One attempt to read a code, by camera or from a picture. It gives one result at most. */
type Attempt = { facing: CameraFacing } | { file: Blob };

export function useQrScanner(onScanResult: (result: QrScanResult) => void) {
  const [stream, setStream] = useState<MediaStream | null>(null);
  const [facing, setFacing] = useState<CameraFacing>('environment');
  const attempt = useRef<Attempt | null>(null);
  const camera = useRef<MediaStream | null>(null);

  function stop() {
    attempt.current = null;
    if (camera.current) closeCamera(camera.current);
    camera.current = null;
    setStream(null);
  }

  function report(text: string) {
    if (!attempt.current) return;
    stop();
    haptics.success();
    const result = classifyScan(text);
    if (result.type === 'invite') savePendingInvite(result.invite);
    onScanResult(result);
  }

  const starting = useAction(async (next: Attempt) => {
    stop();
    attempt.current = next;
    if ('file' in next) {
      const text = await readQrCodeFromFile(next.file);
      if (attempt.current === next) report(text);
      return;
    }
    const opened = await openCamera(next.facing);
    // The pupil may have left while the browser asked for the permission.
    if (attempt.current !== next) return closeCamera(opened);
    camera.current = opened;
    setFacing(next.facing);
    setStream(opened);
  });

  // Called when the page is hidden. Android's photo picker hides it, too, so this stops only the
  // camera, not the reading of a picture.
  const stopCamera = useEffectEvent(() => {
    if (attempt.current && 'facing' in attempt.current) stop();
  });
  useEffect(() => {
    const stopWhenHidden = () => document.visibilityState === 'hidden' && stopCamera();
    const onPageHide = () => stopCamera();
    document.addEventListener('visibilitychange', stopWhenHidden);
    addEventListener('pagehide', onPageHide);
    return () => {
      document.removeEventListener('visibilitychange', stopWhenHidden);
      removeEventListener('pagehide', onPageHide);
      attempt.current = null;
      if (camera.current) closeCamera(camera.current);
    };
  }, []);

  return {
    stream,
    isStarting: starting.busy,
    error: starting.error,
    start: () => starting.run({ facing }),
    switchCamera: () => starting.run({ facing: facing === 'user' ? 'environment' : 'user' }),
    readPicture: (file: Blob) => starting.run({ file }),
    report,
    stop,
  };
}
