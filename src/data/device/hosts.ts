import { isNativeApp } from './platform.ts';

/** The marketing site. */
const PUBLIC_HOST: string = import.meta.env.VITE_PUBLIC_DOMAIN || 'pultino.example';

/** Both domains of the marketing site; without a second one, the first twice. */
const PUBLIC_DOMAINS: string[] = [
  PUBLIC_HOST,
  import.meta.env.VITE_SECOND_PUBLIC_DOMAIN || PUBLIC_HOST,
];

export const APP_HOST = `app.${PUBLIC_HOST}`;

/** The identifier of the native app in reverse-domain form, also its own URL scheme. */
export const APP_ID: string = import.meta.env.VITE_APP_ID || 'example.pultino.app';

export const APP_URL_SCHEMES = ['merkheft:', 'tagesmappe:', `${APP_ID}:`];

/** Null while the app has no page in the App Store. */
export const APP_STORE_PAGE: string | null = import.meta.env.VITE_APP_STORE_URL || null;

export const APP_STORE_URL = APP_STORE_PAGE ?? `https://${PUBLIC_HOST}/#download`;

/** Whether the marketing site serves the Android package, which is no part of the build. */
export const HAS_ANDROID_DOWNLOAD = import.meta.env.VITE_ANDROID_DOWNLOAD === 'true';

/** Without one, what pupils install is the web app, and links into the native app lead nowhere. */
export const HAS_NATIVE_APP = APP_STORE_PAGE !== null || HAS_ANDROID_DOWNLOAD;

const ADMIN_URL: string = import.meta.env.VITE_ADMIN_URL ?? '';
const LOCAL_ADMIN_URL = 'http://localhost:5174/';

export const SUPPORT_EMAIL: string = import.meta.env.VITE_SUPPORT_EMAIL || `support@${PUBLIC_HOST}`;

export function isPublicSiteHost(): boolean {
  if (isNativeApp()) return false;
  const host = pageHost();
  return host === null || PUBLIC_DOMAINS.some((domain) => [domain, `www.${domain}`].includes(host));
}

export function isAppHost(): boolean {
  return isNativeApp() || (pageHost()?.startsWith('app.') ?? false);
}

/** Whether this is the app in a browser, on a domain that also has the marketing site. */
export function hasPublicSite(): boolean {
  const host = pageHost();
  return !isNativeApp() && PUBLIC_DOMAINS.some((domain) => host === `app.${domain}`);
}

export function isLocalhost(): boolean {
  const host = pageHost();
  return host !== null && isLocalHostName(host);
}

/** The operators' dashboard; empty where a deployment has none. */
export function adminUrl(): string {
  return isLocalhost() ? LOCAL_ADMIN_URL : ADMIN_URL;
}

/** A link into the app: relative in the native app and on a local server. */
export function appLink(path = '/', query = ''): string {
  if (isNativeApp() || isLocalhost()) return pathWithQuery(path, query);
  return absoluteAppUrl(path, query);
}

/**
 * A link for an e-mail. It is absolute, since mails are mostly opened outside of the native app.
 */
export function mailedAppLink(path: string, query?: string): string {
  const isWebPage = !isNativeApp() && pageHost() !== null;
  return isWebPage ? location.origin + pathWithQuery(path, query) : absoluteAppUrl(path, query);
}

export function publicSiteLink(path = '/'): string {
  return isNativeApp() || isLocalhost() ? pathWithQuery(path) : absolutePublicUrl(path);
}

export function absoluteAppUrl(path = '/', query = ''): string {
  return `https://${APP_HOST}${pathWithQuery(path, query)}`;
}

export function absolutePublicUrl(path = '/'): string {
  return `https://${PUBLIC_HOST}${pathWithQuery(path)}`;
}

/** Whether the app may open a scanned or pasted text: our own links, and codes without a link. */
export function isOwnUrl(text: string): boolean {
  if (text === '') return false;
  const url = parseUrl(text);
  if (!url) return true;
  if (APP_URL_SCHEMES.includes(url.protocol)) return true;
  if (url.protocol !== 'https:' && url.protocol !== 'http:') return false;
  return isLocalHostName(url.hostname) || publicDomainOf(url.hostname) !== null;
}

/** The domain for cookies that the marketing site and the app share; null if there is none. */
export function cookieDomain(): string | null {
  const host = pageHost() ?? '';
  if (host === '' || isLocalHostName(host)) return null;
  const publicDomain = publicDomainOf(host);
  if (publicDomain) return `.${publicDomain}`;

  const labels = host.split('.');
  const isAddress = labels.every((label) => /^\d+$/.test(label));
  return labels.length < 2 || isAddress ? null : `.${labels.slice(-2).join('.')}`;
}

/** Null for a text that is no absolute URL. */
export function parseUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

/** Null where there is no `location`, such as in Node. */
function pageHost(): string | null {
  return globalThis.location?.hostname.toLowerCase() ?? null;
}

function isLocalHostName(host: string): boolean {
  return host === 'localhost' || host === '127.0.0.1' || host.endsWith('.localhost');
}

function publicDomainOf(host: string): string | null {
  const isPartOf = (domain: string) => host === domain || host.endsWith(`.${domain}`);
  return PUBLIC_DOMAINS.find(isPartOf) ?? null;
}

function pathWithQuery(path: string, query = ''): string {
  const fullPath = path.startsWith('/') ? path : `/${path}`;
  if (query === '') return fullPath;
  return fullPath + (query.startsWith('?') ? query : `?${query}`);
}
