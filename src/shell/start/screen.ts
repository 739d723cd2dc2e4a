import { isPublicPath, isSharedDeck } from '../links/paths.ts';
import { asksForAndroidUpdate } from '../updates/previews.ts';

/** For developers: shows the pages for new visitors (landing page, login, setup) even to pupils. */
const IS_ENTRY_FORCED = import.meta.env.DEV && import.meta.env.VITE_FORCE_LANDING === 'true';

/** What fills the window. */
export type Screen =
  | 'admin'
  | 'parents'
  | 'forced-update'
  | 'android-update'
  | 'loading'
  | 'not-found'
  | 'kit'
  | 'deck-import'
  | 'shared-deck'
  | 'load-failed'
  | 'entry'
  | 'planner';

export interface ScreenFacts {
  /** Without slashes at its end. */
  path: string;
  query: string;
  /** Whether the route table knows the path. */
  isKnownPath: boolean;
  isUpdateRequired: boolean;
  loaded: boolean;
  loadFailed: boolean;
  isOnboarded: boolean;
}

/** The first rule that applies decides; those before `loaded` never wait for the local data. */
export function screenFor(facts: ScreenFacts): Screen {
  const { path, query, isOnboarded } = facts;
  if (path === '/admin' || path === '/ki-admin') return 'admin';
  if (path === '/eltern') return 'parents';
  if (facts.isUpdateRequired) return 'forced-update';
  if (asksForAndroidUpdate(query)) return 'android-update';
  if (!facts.loaded) return 'loading';
  if (!facts.isKnownPath) return 'not-found';
  if (path === '/kit') return 'kit';
  if (path === '/karten' && isOnboarded) return 'deck-import';
  if (isSharedDeck(path, query) && !isOnboarded) return 'shared-deck';
  // Decks are shared at /karten itself, so this link is broken. The page for shared decks says so.
  if (path.startsWith('/karten/') && isOnboarded) return 'shared-deck';
  if (isPublicPath(path, query)) return 'planner';
  // A pupil whose data could not be read must not be taken for a new one and start all over.
  if (facts.loadFailed && !isOnboarded) return 'load-failed';
  return isOnboarded && path !== '/landing' && !IS_ENTRY_FORCED ? 'planner' : 'entry';
}
