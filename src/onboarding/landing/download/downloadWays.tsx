import { ArrowDownToLine, ArrowUpRight, Globe, Smartphone } from 'lucide-react';
import type { AnchorHTMLAttributes, ReactNode } from 'react';
import { absoluteAppUrl, absolutePublicUrl, appLink } from '#/data/device/hosts.ts';
import { AppleLogoIcon } from '#/shell/kit/AppleLogoIcon.tsx';
import { ANDROID_PACKAGE_PATH } from '#/shell/updates/downloads.ts';
import type { Release } from '#/shell/updates/useRelease.ts';

export interface DownloadWay {
  icon: ReactNode;
  color: string;
  name: string;
  chips: string[];
  title: string;
  text: string;
  action: { icon: ReactNode; label: string; link: AnchorHTMLAttributes<HTMLAnchorElement> };
  /** An absolute URL, because it is copied and shown as a QR code. */
  address: string;
  copyLabel: string;
  qrTitle: string;
  qrText: string;
  ticks: string[];
}

export function appStoreWay(address: string): DownloadWay {
  return {
    icon: <AppleLogoIcon />,
    color: '#0f172a',
    name: 'Apple App Store',
    chips: ['iPhone & iPad', 'Kostenlos'],
    title: 'Offizielle Apple-Version',
    text: 'Lade pultino aus dem App Store auf iPhone und iPad. Gemacht für den Apple Pencil.',
    action: {
      icon: <AppleLogoIcon />,
      label: 'Im App Store laden',
      link: { href: address, target: '_blank', rel: 'noopener noreferrer' },
    },
    address,
    copyLabel: 'App-Store-Link kopieren',
    qrTitle: 'Mit Apple-Kamera scannen',
    qrText: 'QR-Code mit iPhone oder iPad scannen und sofort im Store öffnen.',
    ticks: ['Offline nutzbar', 'Auf allen Geräten', 'Apple Pencil'],
  };
}

export function androidWay({ version, sizeMb }: Release): DownloadWay {
  const path = `${ANDROID_PACKAGE_PATH}?v=${encodeURIComponent(version)}`;
  return {
    icon: <Smartphone />,
    color: '#047857',
    name: 'Android APK',
    chips: [`v${version}`, `ca. ${sizeMb} MB`],
    title: 'Offizielle Android-Version',
    text: 'Installiere pultino direkt auf Handy oder Tablet. So hast du jede neue Version sofort, ohne auf eine Store-Freigabe zu warten.',
    action: {
      icon: <ArrowDownToLine />,
      label: 'pultino.apk herunterladen',
      link: { href: path, download: 'pultino.apk' },
    },
    address: absolutePublicUrl(path),
    copyLabel: 'Download-Link kopieren',
    qrTitle: 'Mit Android scannen',
    qrText: 'Mit der Android-Kamera scannen und APK direkt herunterladen.',
    ticks: ['Offline nutzbar', 'Auf allen Geräten', 'Signiert & sicher'],
  };
}

export function webWay(): DownloadWay {
  return {
    icon: <Globe />,
    color: '#0284c7',
    name: 'Web-App',
    chips: ['Schul-iPads & PC', 'Kein Store nötig'],
    title: 'Browser & Schul-iPads',
    text: 'Für Schul-iPads mit gesperrtem App Store: zum Home-Bildschirm hinzufügen und im Vollbild nutzen wie eine App.',
    action: {
      icon: <ArrowUpRight />,
      label: 'Web-App direkt starten',
      link: { href: webAppStartLink() },
    },
    address: absoluteAppUrl('/'),
    copyLabel: 'Web-Link kopieren',
    qrTitle: 'Auf Schul-iPad öffnen',
    qrText: 'Mit iPad-Kamera scannen und sofort ohne App Store starten.',
    ticks: ['Ohne App Store', 'Vollbild', 'Offlinefähig'],
  };
}

/** Leads to `/setup`, because the app's root redirects new visitors back to this site. */
export function webAppStartLink(): string {
  return appLink('/setup');
}
