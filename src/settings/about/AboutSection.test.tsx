import { render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { AboutSection } from './AboutSection.tsx';

const build = vi.hoisted(() => ({ storePage: null as string | null }));
vi.mock('#/data/device/hosts.ts', async (original) => ({
  ...(await original<object>()),
  get APP_STORE_PAGE() {
    return build.storePage;
  },
}));

test.each([null, 'https://store.test/app'])('links to the store page, if any: %s', (storePage) => {
  build.storePage = storePage;
  render(<AboutSection />, { wrapper: MemoryRouter });
  const link = screen.queryByRole('link', { name: 'Im App Store öffnen' });
  expect(link?.getAttribute('href') ?? null).toBe(storePage);
});
