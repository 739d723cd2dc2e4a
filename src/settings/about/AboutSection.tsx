import {
  Calculator,
  CalendarDays,
  Cloud,
  Compass,
  ListChecks,
  Scale,
  Sparkles,
  Users,
} from 'lucide-react';
import { Link } from 'react-router';
import { APP_STORE_PAGE, HAS_ANDROID_DOWNLOAD } from '#/data/device/hosts.ts';
import { isAndroid, isNativeApp } from '#/data/device/platform.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { publicReleaseUrl, useRelease } from '#/shell/updates/useRelease.ts';
import { AndroidCard, IpadCard } from './InstallCards.tsx';

const FEATURES = [
  {
    Icon: Calculator,
    label: 'Noten & Abitur',
    line: 'Dein Schnitt und dein Abi nach den Regeln deines Bundeslands',
  },
  {
    Icon: CalendarDays,
    label: 'Stundenplan & Kalender',
    line: 'Stundenplan bearbeiten, als Abo exportieren oder mit der Klasse teilen',
  },
  {
    Icon: ListChecks,
    label: 'Aufgabenverwaltung',
    line: 'Schnelles Erfassen von Hausaufgaben und simple Wochenübersicht',
  },
  {
    Icon: Compass,
    label: 'Moderne Navigation',
    line: 'Übersichtliche Aufteilung für Plan, Aufgaben, Noten und Socials',
  },
  {
    Icon: Cloud,
    label: 'Abgleich & Offline',
    line: 'Auf allen Geräten gleich und auch ohne Internet nutzbar',
  },
  {
    Icon: Users,
    label: 'Freunde',
    line: 'Freunde hinzufügen und gemeinsam produktiv sein',
  },
];

export function AboutSection() {
  const release = useRelease(publicReleaseUrl());
  return (
    <div className="stack">
      <AppCard version={release.version} />
      {!isNativeApp() && APP_STORE_PAGE && <IpadCard storeUrl={APP_STORE_PAGE} />}
      {(isNativeApp() ? isAndroid() : HAS_ANDROID_DOWNLOAD) && <AndroidCard release={release} />}
      <FeaturesCard />
      <LegalCard />
    </div>
  );
}

function AppCard({ version }: { version: string }) {
  return (
    <Card className="flex flex-wrap items-start gap-4">
      <img src="/icon.png" alt="pultino Logo" className="size-16 shrink-0 rounded-[22%]" />
      <div className="grid flex-1 basis-40 gap-2">
        <h2 className="font-bold font-display text-2xl text-strong">pultino</h2>
        <p className="text-second text-sm">
          Dein persönliches Schul-Tool für Noten, Aufgaben und Stundenplan – schön übersichtlich,
          ohne Werbung, ohne Schnickschnack.
        </p>
        <div className="flex flex-wrap gap-1.5">
          <Badge>v{version}</Badge>
          <Badge>Offline-fähig</Badge>
          <Badge>Daten in der EU</Badge>
        </div>
      </div>
    </Card>
  );
}

function FeaturesCard() {
  return (
    <Card>
      <SectionHeader icon={<Sparkles />} title="Was die App kann" />
      <ul className="grid gap-2 sm:grid-cols-2">
        {FEATURES.map(({ Icon, label, line }) => (
          <li key={label} className="well flex gap-3 p-3">
            <Icon className="mt-0.5 shrink-0 text-accent-text" />
            <div>
              <h3 className="font-semibold text-base text-strong">{label}</h3>
              <p className="small">{line}</p>
            </div>
          </li>
        ))}
      </ul>
    </Card>
  );
}

function LegalCard() {
  return (
    <Card>
      <SectionHeader icon={<Scale />} title="Rechtliches & Quellcode" />
      <div className="mb-3 flex flex-wrap gap-2">
        <Link className="btn sm" to="/impressum">
          Impressum
        </Link>
        <Link className="btn sm" to="/datenschutz">
          Datenschutz
        </Link>
      </div>
      <p className="small">
        Deine Daten liegen auf deinem Gerät (in seiner lokalen Datenbank, IndexedDB) und, wenn du
        angemeldet bist, verschlüsselt bei unserem Cloud-Anbieter in der EU. Keine Tracker, keine
        Weitergabe an Werbetreibende.
      </p>
    </Card>
  );
}
