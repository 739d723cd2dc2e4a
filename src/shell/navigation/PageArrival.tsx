import { useEffect } from 'react';
import { catchLostFocus, pageHeading } from '../layers/lostFocus.ts';
import { normalizePath } from '../links/paths.ts';
import { tabLabelForPath } from './mainTabs.ts';

/** Rendered with each page: tells screen readers that the page has changed. */
export function PageArrival() {
  useEffect(() => {
    const name = tabLabelForPath(normalizePath(location.pathname)) || pageHeading()?.textContent;
    document.title = name ? `${name} – pultino` : 'pultino';
    catchLostFocus();
  }, []);
  return null;
}
