import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { keyboardInset, useKeyboardInset } from './useKeyboardInset.ts';

const web = {
  platform: 'web',
  nativeKeyboardHeight: 0,
  windowInnerHeight: 800,
  viewportHeight: 800,
  viewportOffsetTop: 0,
} as const;

test.each([
  ['a browser bar is no keyboard', { viewportHeight: 700 }, 0],
  ['a keyboard hides the rest of the page', { viewportHeight: 450 }, 350],
  ['a keyboard hides less after a scroll', { viewportHeight: 450, viewportOffsetTop: 100 }, 250],
  ['Android shrinks the page itself', { platform: 'android', viewportHeight: 450 }, 0],
  ['iOS reports the height', { platform: 'ios', nativeKeyboardHeight: 300 }, 300],
] as const)('%s', (_rule, situation, inset) => {
  expect(keyboardInset({ ...web, ...situation })).toBe(inset);
});

afterEach(() => {
  pretendNativeShell('web');
});

test('the height of the native keyboard is followed until the screen closes', async () => {
  const listeners = new Map<string, (event: { keyboardHeight: number }) => void>();
  const remove = vi.fn();
  const addListener = async (event: string, listener: () => void) => {
    listeners.set(event, listener);
    return { remove };
  };
  pretendNativeShell('ios', { Keyboard: { addListener } });

  const { result, unmount } = renderHook(() => useKeyboardInset());
  await vi.waitFor(() => expect(listeners.size).toBe(4));
  act(() => listeners.get('keyboardWillShow')?.({ keyboardHeight: 301 }));
  expect(result.current).toBe(301);
  act(() => listeners.get('keyboardDidHide')?.({ keyboardHeight: 0 }));
  expect(result.current).toBe(0);

  unmount();
  await vi.waitFor(() => expect(remove).toHaveBeenCalledTimes(4));
});
