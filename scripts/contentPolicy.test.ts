import { expect, test } from 'vitest';
import { policyFor } from './contentPolicy.ts';

const page = '<script>start()</script><script type="module" src="/assets/app.js"></script>';

test.each<[what: string, env: Record<string, string>, sources: string]>([
  ['the local backend', { VITE_BACKEND_URL: '/' }, "'self'"],
  [
    'a hosted backend and the services',
    {
      VITE_BACKEND_URL: 'https://ref.backend.example/',
      VITE_HOLIDAY_SERVICE_URL: 'https://holidays.example/v1',
      VITE_CRASH_REPORT_URL: 'https://key@crashes.example/1',
    },
    "'self' https://ref.backend.example wss://ref.backend.example https://holidays.example https://crashes.example",
  ],
])('the page may send requests to %s', (_what, env, sources) => {
  expect(policyFor(page, env).split('; ')).toContain(`connect-src ${sources}`);
});

test('the page may only run its own scripts', () => {
  expect(policyFor(page, {})).toContain(
    "script-src 'self' 'sha256-DIm7WJS6ZKDYe5qFLPy+h4JFI9Bol5QmYC57mt3Fb00=';",
  );
});
