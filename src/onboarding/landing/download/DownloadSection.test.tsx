import { render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DownloadSection } from './DownloadSection.tsx';

const build = vi.hoisted(() => ({ hasAndroidDownload: false }));
vi.mock('#/data/device/hosts.ts', async (original) => ({
  ...(await original<object>()),
  get HAS_ANDROID_DOWNLOAD() {
    return build.hasAndroidDownload;
  },
}));
vi.mock('../scrolling/useIsNear.ts', () => ({ useIsNear: () => false }));

afterEach(() => vi.unstubAllGlobals());

test('without an Android package, the page has no link to one', () => {
  build.hasAndroidDownload = false;
  render(<DownloadSection />);
  expect(screen.getByRole('link', { name: 'Web-App direkt starten' })).toBeTruthy();
  expect(screen.queryByRole('link', { name: 'pultino.apk herunterladen' })).toBeNull();
});

test('the Android card links to the newest package', async () => {
  build.hasAndroidDownload = true;
  vi.stubGlobal('fetch', async () => Response.json({ version: '1.7+b' }));
  render(<DownloadSection />);
  await screen.findByText('ca. 6.78 MB');
  const link = screen.getByRole('link', { name: 'pultino.apk herunterladen' });
  expect(link.getAttribute('href')).toBe('/downloads/pultino.apk?v=1.7%2Bb');
});
