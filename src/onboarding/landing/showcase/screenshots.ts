export type ScreenshotDevice = 'ipad' | 'iphone';

/** `npm run screenshots` writes these files into `public`. */
export function pageScreenshotPath(device: ScreenshotDevice, pageId: string): string {
  return `/landing-real-${device}-${pageId}.webp`;
}

export function themeScreenshotPath(device: ScreenshotDevice, themeId: string): string {
  return `/themes/noten-${device}-${themeId}.webp`;
}
