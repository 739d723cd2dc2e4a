/**
 * Runs in the head of the page, before the first paint, so that a stored dark mode never flashes
 * light. The appearance code takes over once the app has loaded.
 */
try {
  const stored = localStorage.getItem('merkheft:settings');
  const theme: unknown = stored === null ? 'auto' : JSON.parse(stored).theme;
  const systemIsDark = matchMedia('(prefers-color-scheme: dark)').matches;

  if (theme === 'dark' || (theme !== 'light' && systemIsDark)) {
    document.documentElement.dataset.mode = 'dark';
    document.documentElement.style.colorScheme = 'dark';
  }
} catch {
  // Blocked storage or a damaged copy: the page starts in its light colours.
}

export {};
