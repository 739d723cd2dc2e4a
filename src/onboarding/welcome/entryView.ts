import { appLink } from '#/data/device/hosts.ts';

/** What a visitor without a planner sees. */
export type PublicEntryView = 'landing' | 'login' | 'setup';

interface EntryFacts {
  path: string;
  query: string;
  /** This device has an interrupted setup, or the pupil wants to repeat the setup. */
  hasSetup: boolean;
}

/** An interrupted or repeated setup takes precedence over every address. */
export function entryViewFor({ path, query, hasSetup }: EntryFacts): PublicEntryView {
  const address = path.toLowerCase();
  const auth = new URLSearchParams(query).get('auth');
  if (hasSetup) return 'setup';
  if (address === '/login' || auth === 'login') return 'login';
  const isSetup = ['/setup', '/registrieren', '/onboarding'].includes(address);
  return isSetup || auth === 'signup' ? 'setup' : 'landing';
}

/** The app's address of the setup or the login, for visitors of the marketing site. */
export function entryLink(view: 'setup' | 'login', query: string): string {
  return view === 'setup' ? appLink('/setup', query) : appLink('/login');
}
