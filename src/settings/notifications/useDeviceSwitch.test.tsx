import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { useDeviceSwitch } from './useDeviceSwitch.ts';

test('switching notifications off in a browser does not change the other devices', async () => {
  await startWithYear();
  const notifications = { ...DEFAULT_NOTIFICATION_SETTINGS, enabled: true };
  await useAppStore.getState().setSettings({ notifications });
  const { result } = renderHook(useDeviceSwitch);
  await act(() => result.current.switchOff());
  expect(result.current.outcome?.text).toBe('Push deaktiviert auf diesem Gerät.');
  expect(useAppStore.getState().settings?.notifications.enabled).toBe(true);
});
