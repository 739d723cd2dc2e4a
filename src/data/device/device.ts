import { isIos, isNativeApp, platformName } from './platform.ts';

/** What the backend records about the device at each sign-in and each start of the app. */
interface DeviceDescription {
  platform: 'iPadOS' | 'iOS' | 'Android' | 'macOS' | 'Windows' | 'Linux' | 'Web';
  deviceType: 'Tablet' | 'Smartphone' | 'Desktop' | 'Unbekannt';
  mode: string;
  browser?: string;
  /** Such as "390px". */
  screenWidth?: string;
  userAgent?: string;
}

type Device = Pick<DeviceDescription, 'platform' | 'deviceType'>;

const TABLET_MIN_WIDTH_PX = 768;

/** The order matters: most browsers also name those that they are based on. */
const BROWSERS: [name: string, sign: RegExp][] = [
  ['Edge', /Edg/i],
  ['Opera', /OPR|Opera/i],
  ['Samsung Internet', /SamsungBrowser/i],
  ['Chrome', /Chrome|CriOS/i],
  ['Firefox', /Firefox|FxiOS/i],
  ['Safari', /^(?!.*Android).*Safari/i],
];

const NATIVE_DEVICES: Partial<Record<Device['platform'], string>> = {
  iPadOS: 'iPad',
  iOS: 'iPhone',
  Android: 'Android',
};

/** An iPad in the browser, also one that presents itself as a Mac. */
export function isIpadDevice(): boolean {
  if (isNativeApp() || !hasNavigator()) return false;
  if (/ipad=1|preview=ipad/.test(queryText())) return true;
  if (names(/iPhone|iPod/i)) return false;
  return names(/iPad/i) || isMacWithTouch();
}

/** An iPhone in the browser. */
export function isIphoneDevice(): boolean {
  if (isNativeApp() || !hasNavigator()) return false;
  if (/iphone=1|preview=iphone/.test(queryText())) return true;
  return !names(/iPad/i) && !isMacWithTouch() && names(/iPhone|iPod/i);
}

/** Whether integrations with Apple's own apps are offered on this device. */
export function isAppleDevice(): boolean {
  if (isNativeApp()) return isIos();
  if (!hasNavigator()) return false;
  const query = queryText();
  if (/noapple=1|preview=android|preview=windows/.test(query)) return false;
  if (new URLSearchParams(query).get('apple') === '1' || query.includes('preview=apple')) {
    return true;
  }
  if (names(/Android|Windows|Win32|Win64/i)) return false;
  return names(/iPhone|iPad|iPod|Macintosh|MacIntel|MacPPC|Mac68K/i);
}

/** Which device to show in pictures: an iPad on an iPad, else an iPhone. */
export function appleDeviceKind(): 'iphone' | 'ipad' {
  if (names(/iPhone|iPod/i)) return 'iphone';
  return names(/iPad/i) || isMacWithTouch() ? 'ipad' : 'iphone';
}

export function describeDevice(): DeviceDescription {
  if (typeof window === 'undefined') {
    return { platform: 'Web', deviceType: 'Unbekannt', mode: 'Browser' };
  }
  const device = recognizeDevice();
  const browser = browserName();
  return {
    ...device,
    browser,
    mode: appMode(device.platform, browser),
    screenWidth: `${window.innerWidth}px`,
    userAgent: navigator.userAgent,
  };
}

function recognizeDevice(): Device {
  const isPhone = names(/iPhone|iPod/i);
  if ((isIos() && !isPhone) || isIpadDevice()) return { platform: 'iPadOS', deviceType: 'Tablet' };
  if (isPhone) return { platform: 'iOS', deviceType: 'Smartphone' };
  if (names(/Android/i) || platformName() === 'android') {
    const isTablet =
      /tablet|ipad|playbook|silk/i.test(navigator.userAgent) ||
      window.innerWidth >= TABLET_MIN_WIDTH_PX;
    return { platform: 'Android', deviceType: isTablet ? 'Tablet' : 'Smartphone' };
  }
  const deviceType = 'Desktop';
  if (names(/Macintosh|Mac OS X|MacIntel/i)) return { platform: 'macOS', deviceType };
  if (names(/Windows|Win32|Win64/i)) return { platform: 'Windows', deviceType };
  return { platform: names(/Linux/i) ? 'Linux' : 'Web', deviceType };
}

function browserName(): string {
  return BROWSERS.find(([, sign]) => sign.test(navigator.userAgent))?.[0] ?? 'Browser';
}

function appMode(platform: Device['platform'], browser: string): string {
  const nativeDevice = isNativeApp() && NATIVE_DEVICES[platform];
  if (nativeDevice) return `Native App (${nativeDevice})`;
  return isInstalled() ? 'PWA (Installiert)' : `Browser (${browser})`;
}

/** Whether the page runs as an installed app, not in a browser tab. */
function isInstalled(): boolean {
  const { standalone } = navigator as { standalone?: boolean };
  return standalone === true || matchMedia('(display-mode: standalone)').matches;
}

/** Whether this is an iPad that presents itself as a Mac: no Mac has a touch screen. */
function isMacWithTouch(): boolean {
  return (
    names(/Macintosh|MacIntel/i) &&
    (navigator.maxTouchPoints > 0 || matchMedia('(pointer: coarse)').matches)
  );
}

/** Whether the user agent or the platform matches. */
function names(sign: RegExp): boolean {
  return sign.test(navigator.userAgent) || sign.test(navigator.platform);
}

function hasNavigator(): boolean {
  return typeof window !== 'undefined' && typeof navigator !== 'undefined';
}

function queryText(): string {
  return location.search;
}
