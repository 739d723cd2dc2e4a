import { act, renderHook } from '@testing-library/react';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { APP_ID } from '#/data/device/hosts.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { useOpenedLinks } from './useOpenedLinks.ts';

afterEach(() => pretendNativeShell('web'));

test('a link that opened the running iOS app is not followed again after a reload', async () => {
  let report: (event: { url: string }) => void = () => {};
  // On iOS, `getLaunchUrl` returns the link that was opened last.
  let lastUrl: string | undefined;
  const App = {
    addListener: async (_event: string, listener: typeof report) => {
      report = listener;
      return { remove() {} };
    },
    getLaunchUrl: vi.fn(async () => ({ url: lastUrl })),
  };
  pretendNativeShell('ios', { App });
  useAppStore.setState({
    loaded: true,
    settings: { id: 'app', ...DEFAULT_SETTINGS, onboarded: true },
  });
  const openPage = () => {
    const app = renderHook(() => [useOpenedLinks(), useLocation().pathname][1], {
      wrapper: MemoryRouter,
    });
    return act(async () => app);
  };

  const { result, unmount } = await openPage();
  lastUrl = `${APP_ID}://open/noten`;
  act(() => report({ url: `${APP_ID}://open/noten` }));
  expect(result.current).toBe('/noten');

  unmount();
  expect((await openPage()).result.current).toBe('/');
  expect(App.getLaunchUrl).toHaveBeenCalledTimes(2);
});
