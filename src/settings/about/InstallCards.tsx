import type { AppPlugin } from '@capacitor/app';
import { Check, Copy, Download, ExternalLink, Smartphone, Tablet } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { absolutePublicUrl } from '#/data/device/hosts.ts';
import { isNativeApp, nativePlugin } from '#/data/device/platform.ts';
import { useCopy } from '#/shell/hooks/useCopy.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { OLDEST_SAFARI } from '#/shell/start/oldestSafari.ts';
import { ANDROID_PACKAGE_PATH } from '#/shell/updates/downloads.ts';
import type { Release } from '#/shell/updates/useRelease.ts';
import { StyledQrCode } from '#/social/qr/StyledQrCode.tsx';

const COPIED_MS = 2200;

export function IpadCard({ storeUrl }: { storeUrl: string }) {
  return (
    <InstallCard
      icon={<Tablet />}
      title="iPad-App (App Store)"
      text="pultino ist als native App für das iPad im Apple App Store erhältlich – auch ohne Internet nutzbar und gemacht für den Apple Pencil."
      facts={[`iPadOS ${OLDEST_SAFARI}+`, 'Offline-fähig', 'Kostenlos']}
      link={{ url: storeUrl, icon: <ExternalLink />, label: 'Im App Store öffnen' }}
      qr={{ color: '#0284c7', caption: 'Mit iPad scannen', hint: 'Öffnet App Store direkt' }}
    />
  );
}

export function AndroidCard({ release: { version, sizeMb } }: { release: Release }) {
  const installed = useInstalledVersion();
  const facts = [`v${version} verfügbar`, `ca. ${sizeMb} MB`, 'Android 8.0+'];
  return (
    <InstallCard
      icon={<Smartphone />}
      title="Android-App (APK)"
      text={
        isNativeApp()
          ? 'Du nutzt bereits die offizielle Android-App. Hier kannst du jederzeit die neueste pultino.apk herunterladen, um ein Update zu installieren.'
          : 'Installiere die offizielle pultino-App direkt auf deinem Android-Smartphone oder Tablet. Deine Noten, Aufgaben und Pläne bleiben auf allen Geräten synchron.'
      }
      facts={installed ? [`Installiert: v${installed}`, ...facts] : facts}
      link={{
        url: absolutePublicUrl(`${ANDROID_PACKAGE_PATH}?v=${encodeURIComponent(version)}`),
        icon: <Download />,
        label: isNativeApp() ? 'Update (pultino.apk) laden' : 'pultino.apk herunterladen',
        download: 'pultino.apk',
      }}
      qr={{ color: '#047857', caption: 'Mit Smartphone scannen', hint: 'Startet Download sofort' }}
    />
  );
}

interface InstallCardProps {
  icon: ReactNode;
  title: string;
  text: string;
  facts: string[];
  link: { url: string; icon: ReactNode; label: string; download?: string };
  qr: { color: string; caption: string; hint: string };
}

function InstallCard({ icon, title, text, facts, link, qr }: InstallCardProps) {
  const { isCopied, copy } = useCopy(COPIED_MS);
  return (
    <Card className="flex flex-wrap justify-center gap-x-6 gap-y-4">
      <div className="grow basis-72">
        <SectionHeader icon={icon} title={title} />
        <p className="text-second text-sm">{text}</p>
        <div className="mt-3 flex flex-wrap gap-1.5">
          {facts.map((fact) => (
            <Badge key={fact}>{fact}</Badge>
          ))}
        </div>
        <div className="mt-4 flex flex-wrap gap-2 max-sm:*:grow">
          <a
            className="btn primary"
            href={link.url}
            download={link.download}
            target="_blank"
            rel="noopener noreferrer"
          >
            {link.icon}
            {link.label}
          </a>
          <Button icon={isCopied ? <Check /> : <Copy />} onClick={() => copy(link.url)}>
            {isCopied ? 'Kopiert!' : 'Link kopieren'}
          </Button>
        </div>
      </div>
      <figure className="grid justify-items-center text-center">
        <StyledQrCode value={link.url} size={120} icon={icon} fgColor={qr.color} />
        <figcaption className="small mt-2">
          <b className="block font-semibold text-strong">{qr.caption}</b>
          {qr.hint}
        </figcaption>
      </figure>
    </Card>
  );
}

/** Null in a browser, and when the native app does not report its version. */
function useInstalledVersion(): string | null {
  const [version, setVersion] = useState<string | null>(null);
  useEffect(() => {
    nativePlugin<AppPlugin>('App')
      ?.getInfo()
      .then(
        (info) => setVersion(info.version || null),
        () => {},
      );
  }, []);
  return version;
}
