import './qrScanner.css';
import { Camera, Flashlight, Image, SwitchCamera, X } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { hasTorch, isMobileDevice, switchTorch } from './cameraService.ts';
import { watchForQrCode } from './qrReaderService.ts';
import type { QrScanResult } from './scanResult.ts';
import { useQrScanner } from './useQrScanner.ts';

interface QrScannerProps {
  /** Called once per scan. A scanned invite has already been stored as the pending invite. */
  onScanResult: (result: QrScanResult) => void;
  className?: string;
}

interface ViewProps {
  scanner: ReturnType<typeof useQrScanner>;
  onPickPicture: () => void;
}

/** Reads a QR code with the camera or from a photo. */
export function QrScanner({ onScanResult, className }: QrScannerProps) {
  const scanner = useQrScanner(onScanResult);
  const files = useRef<HTMLInputElement>(null);
  const view = { scanner, onPickPicture: () => files.current?.click() };

  return (
    <div className={classNames('mx-auto w-full max-w-80', className)}>
      <FileInput
        ref={files}
        accept="image/*"
        onPick={([picture]) => void scanner.readPicture(picture)}
      />
      {scanner.stream ? <CameraOn {...view} stream={scanner.stream} /> : <CameraOff {...view} />}
    </div>
  );
}

function CameraOff({ scanner, onPickPicture }: ViewProps) {
  return (
    <div className="well grid gap-3 p-4">
      <div className="grid justify-items-center gap-1.5 py-2 text-center">
        <Tile size="lg" soft>
          <Camera aria-hidden="true" />
        </Tile>
        <b className="title">Kamera aktivieren</b>
        <p className="small">
          QR-Code direkt live scannen oder ein Foto aus deiner Galerie auswählen.
        </p>
      </div>
      {scanner.error && (
        <div role="alert">
          <Notice kind="warning" isAnswer>
            {scanner.error}
          </Notice>
        </div>
      )}
      <Button variant="primary" icon={<Camera />} busy={scanner.isStarting} onClick={scanner.start}>
        {scanner.isStarting ? 'Kamera wird geöffnet …' : 'Kamera jetzt öffnen'}
      </Button>
      <Button icon={<Image />} onClick={onPickPicture}>
        Aus Fotos wählen
      </Button>
    </div>
  );
}

function CameraOn({ scanner, stream, onPickPicture }: ViewProps & { stream: MediaStream }) {
  const video = useRef<HTMLVideoElement>(null);
  const [isTorchOn, setIsTorchOn] = useState(false);
  const report = useEffectEvent(scanner.report);

  useEffect(() => {
    if (!video.current) return;
    video.current.srcObject = stream;
    video.current.play().catch((error) => console.warn('camera playback error:', error));
    return watchForQrCode(video.current, (text) => report(text));
  }, [stream]);

  async function toggleTorch() {
    if (await switchTorch(stream, !isTorchOn)) setIsTorchOn(!isTorchOn);
  }

  return (
    <div className="qr-camera">
      <video ref={video} muted playsInline />
      <span className="qr-camera-finder" />
      <span className="absolute top-[12px] flex items-center gap-[8px] rounded-full bg-black/60 p-[5px_12px] font-semibold text-sm/normal">
        <span className="pulse" />
        QR-Code anvisieren
      </span>
      <div className="qr-camera-buttons">
        <RoundButton label="Aus Fotos wählen" icon={<Image />} onClick={onPickPicture} />
        {hasTorch(stream) && (
          <RoundButton
            label="Taschenlampe umschalten"
            icon={<Flashlight />}
            isPressed={isTorchOn}
            onClick={toggleTorch}
          />
        )}
        {isMobileDevice() && (
          <RoundButton
            label="Kamera wechseln"
            icon={<SwitchCamera />}
            onClick={scanner.switchCamera}
          />
        )}
        <RoundButton label="Kamera schließen" icon={<X />} onClick={scanner.stop} />
      </div>
    </div>
  );
}

interface RoundButtonProps {
  label: string;
  icon: ReactNode;
  isPressed?: boolean;
  onClick: () => void;
}

function RoundButton({ label, icon, isPressed, onClick }: RoundButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      aria-pressed={isPressed}
      onClick={onClick}
    >
      {icon}
    </button>
  );
}
