import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { touchActivity } from '../services/activityService.ts';
import { useAppStore } from '../store/store.ts';
import { useActivityPing } from './useActivityPing.ts';

vi.mock('../services/activityService.ts');

afterEach(() => vi.useRealTimers());

test('pings every five minutes while a signed-in pupil looks at the page', () => {
  vi.useFakeTimers();
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible');
  renderHook(useActivityPing);
  vi.advanceTimersByTime(300_000);
  expect(touchActivity).toHaveBeenCalledTimes(0);

  act(() => useAppStore.setState({ authUser: { id: 'mia' } }));
  vi.advanceTimersByTime(600_000);
  expect(touchActivity).toHaveBeenCalledTimes(2);

  visibility.mockReturnValue('hidden');
  vi.advanceTimersByTime(300_000);
  visibility.mockReturnValue('visible');
  act(() => useAppStore.setState({ authUser: null }));
  vi.advanceTimersByTime(600_000);
  expect(touchActivity).toHaveBeenCalledTimes(2);
});
