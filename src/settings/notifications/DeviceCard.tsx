import { Bell } from 'lucide-react';
import { isNativeApp } from '#/data/device/platform.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import type { DeviceSwitch } from './useDeviceSwitch.ts';

const STATES = {
  on: {
    badge: <Badge tone="var(--hue-emerald)">An</Badge>,
    native: 'Erinnerungen werden direkt auf diesem Gerät geplant – auch ohne Internet.',
    browser: 'Dieses Gerät bekommt Erinnerungen und Neuigkeiten von Freunden.',
  },
  blocked: {
    badge: <Badge tone="var(--hue-red)">Blockiert</Badge>,
    native:
      'Mitteilungen sind für pultino ausgeschaltet. Erlaube sie in den Geräte-Einstellungen unter „Mitteilungen → pultino“.',
    browser:
      'Dein Browser blockiert Mitteilungen für diese Seite. Erlaube sie in den Browser-Einstellungen.',
  },
  off: {
    badge: <Badge variant="plain">Aus</Badge>,
    native: 'Lass dich an Hausaufgaben, Prüfungen, Stundenbeginn und Lern-Deadlines erinnern.',
    browser:
      'Lass dich an Hausaufgaben, Prüfungen und Stundenbeginn erinnern – und bei Neuem von Freunden.',
  },
};

export function DeviceCard({ device }: { device: DeviceSwitch }) {
  const { isOn, status, outcome } = device;
  const isBlocked = status === 'denied';
  const state = isBlocked ? STATES.blocked : STATES[isOn ? 'on' : 'off'];
  return (
    <Card>
      <SectionHeader icon={<Bell />} title="Benachrichtigungen" right={state.badge} />
      <div className="grid gap-3">
        <p>{isNativeApp() ? state.native : state.browser}</p>
        {outcome && <Notice kind={outcome.kind}>{outcome.text}</Notice>}
        {!isBlocked && <DeviceButtons device={device} />}
        <p className="small">
          Einschalten gilt nur für dieses Gerät. Was du darunter einstellst, gilt für alle deine
          Geräte.
        </p>
      </div>
    </Card>
  );
}

function DeviceButtons({ device }: { device: DeviceSwitch }) {
  const { isOn, busy } = device;
  return (
    <div className="flex flex-wrap gap-2">
      {isOn ? (
        <>
          <Button variant="soft" disabled={busy} onClick={device.sendTest}>
            Test schicken
          </Button>
          <Button disabled={busy} onClick={device.switchOff}>
            Ausschalten
          </Button>
        </>
      ) : (
        <Button variant="primary" icon={<Bell />} busy={busy} onClick={device.switchOn}>
          Einschalten
        </Button>
      )}
    </div>
  );
}
