import { render } from '@testing-library/react';
import { MemoryRouter, useLocation, useRoutes } from 'react-router';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { APP_ROUTES, routeFor } from './routes.tsx';

afterEach(() => vi.unstubAllGlobals());
// Waits for the lazy-loaded pages: none may still be loading when the test file ends.
afterAll(() => vi.dynamicImportSettled());

let address = '';

function Routes() {
  const { pathname, search, hash } = useLocation();
  address = pathname + search + hash;
  return useRoutes(APP_ROUTES);
}

function visit(path: string): string {
  render(
    <MemoryRouter initialEntries={[path]}>
      <Routes />
    </MemoryRouter>,
  );
  return address;
}

test.each([
  ['/settings?section=data&highlight=backup', '/einstellungen?section=data&highlight=backup'],
  ['/stundenplan?section=data', '/einstellungen?section=schedule'],
  ['/homepage?x=1#y', '/landing'],
  ['/login', '/'],
  ['/download', '/einstellungen?section=about'],
])('%s leads to %s', (path, target) => {
  expect(visit(path)).toBe(target);
});

test('on the marketing site, /download leads to the download section of its landing page', () => {
  vi.stubGlobal('location', { hostname: 'pultino.example' });
  expect(visit('/download')).toBe('/#download');
});

test.each([
  ['/noten/mathe', true],
  ['/noten/mathe/1', false],
  ['/karten/a/b', true],
  ['/karten/', true],
  ['/gibt-es-nicht', false],
])('%s exists: %s', (path, exists) => {
  expect(routeFor(path) !== undefined).toBe(exists);
});
