import { BellRing, Camera, PencilLine, Store, X, Zap } from 'lucide-react';
import { useEffect, useState } from 'react';
import { isIpadDevice, isIphoneDevice } from '#/data/device/device.ts';
import { APP_STORE_URL, isPublicSiteHost } from '#/data/device/hosts.ts';
import { Button } from '../kit/Button.tsx';
import { ModalDialog } from '../kit/ModalDialog.tsx';
import { AppPrompt } from './AppPrompt.tsx';
import {
  endPromo,
  hasUsedAppForDays,
  isPromoPutOff,
  PROMO_FIRST_USE_DAYS,
  type PromoDevice,
  putOffPromo,
  resetPromo,
} from './appPromos.ts';
import { openOutside } from './downloads.ts';
import type { PromptFeature } from './promptFeatures.ts';

const OPENING_DELAY_MS = 250;

interface AppPromoDialogProps {
  forceShow?: boolean;
  onClose?: () => void;
}

/** Offers the App Store version to a pupil who uses the app in the browser of an iPhone. */
export function IphoneAppPromoDialog(props: AppPromoDialogProps) {
  return <AppPromoDialog {...props} device="iphone" />;
}

/** Offers the App Store version to a pupil who uses the app in the browser of an iPad. */
export function TabletAppPromoDialog(props: AppPromoDialogProps) {
  return <AppPromoDialog {...props} device="ipad" />;
}

function AppPromoDialog({
  device,
  forceShow = false,
  onClose,
}: AppPromoDialogProps & { device: PromoDevice }) {
  const promo = PROMOS[device];
  const [isOpen, setIsOpen] = useState(forceShow);
  useSupportFunctions(device, () => setIsOpen(true));

  useEffect(() => {
    if (forceShow || isPublicSiteHost()) return;
    // Called first, and on every device, because the first call starts the count of days.
    const isDue = isPromoDue(device);
    if (!isDue || !promo.isThisDevice()) return;
    const timer = setTimeout(() => setIsOpen(true), OPENING_DELAY_MS);
    return () => clearTimeout(timer);
  }, [device, promo, forceShow]);

  function close() {
    setIsOpen(false);
    onClose?.();
  }

  function putOff() {
    putOffPromo(device);
    close();
  }

  return (
    <ModalDialog open={isOpen} onClose={putOff} dialogLabel={promo.title} maxWidth="28rem">
      <Button
        size="sm"
        className="absolute top-[16px] right-[16px] z-1"
        icon={<X />}
        aria-label="Dialog schließen"
        onClick={putOff}
      />
      <AppPrompt title={promo.title} text={promo.text} features={promo.features}>
        <Button
          variant="primary"
          wide
          icon={<Store aria-hidden="true" />}
          onClick={() => {
            openOutside(APP_STORE_URL);
            putOff();
          }}
        >
          Im App Store laden
        </Button>
        <p className="flex items-center">
          <Button variant="text" size="sm" className="px-[6px]" onClick={putOff}>
            Im Browser weitermachen
          </Button>
          <span aria-hidden="true">·</span>
          <Button
            variant="text"
            size="sm"
            className="px-[6px]"
            onClick={() => {
              endPromo(device);
              close();
            }}
          >
            Nicht mehr anzeigen
          </Button>
        </p>
      </AppPrompt>
    </ModalDialog>
  );
}

interface AppPromo {
  isThisDevice: () => boolean;
  title: string;
  text: string;
  features: PromptFeature[];
  /** The names of two global functions for support and testing. */
  openFunction: string;
  resetFunction: string;
}

const PROMOS: Record<PromoDevice, AppPromo> = {
  iphone: {
    isThisDevice: isIphoneDevice,
    title: "pultino gibt's jetzt als iPhone-App!",
    text: 'Hol dir das native Erlebnis direkt aus dem App Store – perfekt für die Hosentasche, offline-bereit und mit Push-Mitteilungen.',
    features: [
      {
        icon: Zap,
        title: 'Blitzschnell & 100% Offline',
        text: 'Stundenplan, Noten und Hausaufgaben immer griffbereit – auch im Funkloch.',
      },
      {
        icon: BellRing,
        title: 'Mitteilungen & Live-Aktivitäten',
        text: 'Rechtzeitig an Hausaufgaben erinnert werden & die nächste Stunde auf dem Sperrbildschirm.',
      },
      {
        icon: Camera,
        title: 'Kamera-Scan & Schnellerfassung',
        text: 'Hausaufgaben scannen, Noten erfassen und alles mit einer Hand steuern.',
      },
    ],
    openFunction: '__openIphoneModal',
    resetFunction: '__resetIphoneBanner',
  },
  ipad: {
    isThisDevice: isIpadDevice,
    title: "pultino gibt's jetzt als iPad-App!",
    text: 'Hol dir das volle native iPad-Erlebnis direkt aus dem App Store – noch schneller, offline-bereit und perfekt für den Schulalltag.',
    features: [
      {
        icon: Zap,
        title: 'Blitzschnell & 100% Offline',
        text: 'Noten, Aufgaben und Stundenplan immer dabei – auch ohne WLAN.',
      },
      {
        icon: BellRing,
        title: 'Mitteilungen & Live-Aktivitäten',
        text: 'Rechtzeitig an Hausaufgaben erinnert werden & aktuelle Stunde im Blick.',
      },
      {
        icon: PencilLine,
        title: 'Optimiert für Apple Pencil & Touch',
        text: 'Hausaufgaben direkt per Handschrift kritzeln und scannen.',
      },
    ],
    openFunction: '__openIpadModal',
    resetFunction: '__resetIpadBanner',
  },
};

function isPromoDue(device: PromoDevice): boolean {
  const switches = [`${device}=1`, `preview=${device}`];
  if (switches.some((text) => location.search.includes(text))) return true;
  return hasUsedAppForDays(PROMO_FIRST_USE_DAYS) && !isPromoPutOff(device);
}

function useSupportFunctions(device: PromoDevice, open: () => void): void {
  const { openFunction, resetFunction } = PROMOS[device];
  const [functions] = useState(() => ({
    [openFunction]: open,
    [resetFunction]: () => resetPromo(device),
  }));
  useEffect(() => {
    Object.assign(globalThis, functions);
    return () => {
      for (const name of Object.keys(functions)) Reflect.deleteProperty(globalThis, name);
    };
  }, [functions]);
}
