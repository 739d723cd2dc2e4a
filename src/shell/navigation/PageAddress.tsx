import { type ReactNode, useContext, useState } from 'react';
import { UNSAFE_LocationContext as LocationContext, NavigationType } from 'react-router';
import { normalizePath } from '../links/paths.ts';

/**
 * Several pages are mounted side by side, but the address belongs to one of them. Each sees its own
 * path, and a query and fragment only while the address is its own. So no page reacts to a query
 * that is meant for another.
 */
export function PageAddress({ path, children }: { path: string; children: ReactNode }) {
  const address = useContext(LocationContext);
  const [barePath] = useState(() => ({
    location: {
      pathname: path,
      search: '',
      hash: '',
      state: null,
      key: 'default',
      mask: undefined,
    },
    navigationType: NavigationType.Pop,
  }));

  const { pathname, search, hash, state } = address.location;
  const saysMore = normalizePath(pathname) === path && Boolean(search || hash || state);
  return <LocationContext value={saysMore ? address : barePath}>{children}</LocationContext>;
}
