import { isIpadDevice, isIphoneDevice } from '#/data/device/device.ts';
import { isNativeApp } from '#/data/device/platform.ts';

export type CameraFacing = 'environment' | 'user';

type TorchSetting = MediaTrackConstraintSet & { torch?: boolean };

const NO_CAMERA = 'Keine Kamera auf diesem Mac / Gerät gefunden.';
const CAMERA_IN_USE =
  'Die Kamera wird bereits von einer anderen App (z. B. FaceTime, Zoom oder Photo Booth) verwendet.';

const CAMERA_ERRORS: Record<string, string | undefined> = {
  NotFoundError: NO_CAMERA,
  DevicesNotFoundError: NO_CAMERA,
  NotReadableError: CAMERA_IN_USE,
  TrackStartError: CAMERA_IN_USE,
  OverconstrainedError: 'Die Kameraauflösung wird von diesem Gerät nicht unterstützt.',
};

/** Devices that may have two cameras. An iPad calls itself a Mac, but has touch points. */
export function isMobileDevice(): boolean {
  return (
    /Android|iPhone|iPad|iPod|Mobile/i.test(navigator.userAgent) || navigator.maxTouchPoints > 2
  );
}

export async function openCamera(facing: CameraFacing): Promise<MediaStream> {
  if (!navigator.mediaDevices?.getUserMedia) {
    throw new Error(
      'Kamera-Zugriff wird von diesem Browser nicht unterstützt. Bitte wähle ein Foto aus deiner Galerie.',
    );
  }
  const stream = await requestStream(facing).catch((cause) => {
    throw new Error(cameraErrorText(cause), { cause });
  });
  if (!stream) throw new Error('Kein Videostream von der Kamera empfangen.');
  return stream;
}

export function closeCamera(stream: MediaStream): void {
  for (const track of stream.getTracks()) {
    track.stop();
    track.enabled = false;
  }
}

export function hasTorch(stream: MediaStream): boolean {
  const capabilities: object = stream.getVideoTracks()[0]?.getCapabilities?.() ?? {};
  return 'torch' in capabilities && Boolean(capabilities.torch);
}

/** Returns whether the camera has switched the torch. */
export async function switchTorch(stream: MediaStream, torch: boolean): Promise<boolean> {
  const setting: TorchSetting = { torch };
  try {
    await stream.getVideoTracks()[0].applyConstraints({ advanced: [setting] });
    return true;
  } catch (error) {
    console.warn('switchTorch error:', error);
    return false;
  }
}

async function requestStream(facing: CameraFacing): Promise<MediaStream | undefined> {
  const request = (video: MediaTrackConstraints | true) =>
    navigator.mediaDevices.getUserMedia({ video, audio: false });
  if (!isMobileDevice()) return request(true);
  return request({ facingMode: { ideal: facing } }).catch((error) => {
    console.warn('requestStream error:', error);
    return request(true);
  });
}

function cameraErrorText({ name, message = '' }: Error): string {
  const isRefused =
    ['NotAllowedError', 'PermissionDeniedError'].includes(name) ||
    /permission|denied/i.test(message);
  if (!isRefused) return CAMERA_ERRORS[name] ?? (message || 'Kamera konnte nicht geöffnet werden.');
  if (isNativeApp() || isIphoneDevice() || isIpadDevice()) {
    return 'Kamerazugriff wurde abgelehnt. Erlaube die Kamera in den Einstellungen deines Geräts.';
  }
  return /system/i.test(message)
    ? 'macOS blockiert den Kamerazugriff für Chrome: Öffne Systemeinstellungen ➔ Datenschutz & Sicherheit ➔ Kamera und aktiviere Google Chrome.'
    : 'Kamerazugriff wurde im Browser abgelehnt. Klicke links neben der Webadresse auf das Schloss- / Einstellungs-Symbol in Chrome und erlaube die Kamera.';
}
