import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { reportError } from '#/data/clients/crashReports.ts';
import { logEvent } from '#/data/clients/eventLog.ts';
import { ErrorBoundary } from './ErrorBoundary.tsx';

vi.mock('#/data/clients/crashReports.ts');
vi.mock('#/data/clients/eventLog.ts');

const crash = new Error('kaputt');
crash.stack = 'x'.repeat(10_000);

function Broken(): never {
  throw crash;
}

test('a crash is reported, and the page can be reloaded', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const hide = vi.fn();
  vi.stubGlobal('PultinoSplash', { hide });
  render(
    <ErrorBoundary>
      <Broken />
    </ErrorBoundary>,
  );

  expect(screen.getByRole('button', { name: 'Neu laden' })).toBeDefined();
  expect(hide).toHaveBeenCalled();
  expect(reportError).toHaveBeenCalledWith(crash, expect.objectContaining({ url: '/' }));
  const meta = vi.mocked(logEvent).mock.lastCall?.[3];
  expect(meta).toMatchObject({ stack: 'x'.repeat(4000), url: '/' });
});
