import { ListOrdered } from 'lucide-react';
import { useState } from 'react';
import { APP_HOST } from '#/data/device/hosts.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { webAppStartLink } from './downloadWays.tsx';

type GuideTab = 'apple' | 'android' | 'desktop';

const TABS: SegmentOption<GuideTab>[] = [
  { value: 'apple', label: 'iPad / iOS' },
  { value: 'android', label: 'Android' },
  { value: 'desktop', label: 'Mac / PC' },
];

const INSTALL_GUIDE_STEPS: Record<GuideTab, { title: string; desc: string }[]> = {
  apple: [
    {
      title: 'Safari öffnen',
      desc: `Öffne ${APP_HOST} im Safari-Browser auf deinem iPad oder iPhone.`,
    },
    {
      title: 'Teilen antippen',
      desc: 'Tippe auf das Teilen-Symbol (Rechteck mit Pfeil nach oben).',
    },
    {
      title: 'Home-Bildschirm',
      desc: 'Wähle „Zum Home-Bildschirm“ – pultino ist als App installiert!',
    },
  ],
  android: [
    { title: 'Chrome öffnen', desc: `Rufe ${APP_HOST} in Google Chrome auf deinem Gerät auf.` },
    { title: 'Menü öffnen', desc: 'Tippe oben rechts auf die drei Punkte (⋮).' },
    {
      title: 'App installieren',
      desc: 'Tippe auf „App installieren“ oder „Zum Startbildschirm hinzufügen“.',
    },
  ],
  desktop: [
    {
      title: 'Browser öffnen',
      desc: `Öffne ${APP_HOST} in Chrome, Edge oder Safari auf dem Computer.`,
    },
    {
      title: 'Install-Symbol',
      desc: 'Klicke in der Adressleiste auf das App-Installieren-Symbol.',
    },
    { title: 'Bestätigen', desc: 'pultino öffnet sich im eigenen ablenkungsfreien Fenster.' },
  ],
};

export function InstallGuideDialog({ open, onClose }: DialogProps) {
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Kurzanleitung für Schul-iPads & Browser"
      maxWidth="40rem"
      eyebrow="Schritt-für-Schritt"
      eyebrowIcon={<ListOrdered />}
      footer={
        <>
          <span className="small hidden flex-1 self-center md:block">
            Ohne App Store · Vollbild · Offlinefähig
          </span>
          <Button className="flex-none" onClick={onClose}>
            Schließen
          </Button>
          <a className="btn primary flex-1 md:flex-none" href={webAppStartLink()}>
            Web-App starten
          </a>
        </>
      }
    >
      <p className="text-second">
        Auf Schul-iPads mit gesperrtem App Store und am Computer legst du pultino aus dem Browser
        als vollwertige App auf den Home-Bildschirm – ohne Store-Download und auch offline nutzbar.
      </p>
      <GuideSteps />
    </ModalDialog>
  );
}

function GuideSteps() {
  const [tab, setTab] = useState<GuideTab>('apple');
  return (
    <>
      <SegmentedControl options={TABS} value={tab} onChange={setTab} />
      <ol className="landing-guide text-second">
        {INSTALL_GUIDE_STEPS[tab].map(({ title, desc }, index) => (
          <li key={title}>
            <i>{index + 1}</i>
            <p>
              <b className="title text-[1rem]">{title}</b>
              {desc}
            </p>
          </li>
        ))}
      </ol>
    </>
  );
}
