import { useEffect, useState } from 'react';
import { listenNative, platformName } from '#/data/device/platform.ts';

/** A smaller gap below the visible page comes from browser bars, not from a keyboard. */
const LEAST_KEYBOARD_PX = 120;

interface KeyboardSituation {
  platform: 'ios' | 'android' | 'web';
  nativeKeyboardHeight: number;
  windowInnerHeight: number;
  viewportHeight: number;
  viewportOffsetTop: number;
}

/** The height in px that a screen must keep clear at the bottom. */
export function keyboardInset(situation: KeyboardSituation): number {
  const { platform, nativeKeyboardHeight, windowInnerHeight } = situation;
  // Android makes the whole page smaller by itself.
  if (platform === 'android') return 0;
  if (platform === 'ios' && nativeKeyboardHeight > 0) return nativeKeyboardHeight;
  const hidden = windowInnerHeight - situation.viewportHeight - situation.viewportOffsetTop;
  return hidden > LEAST_KEYBOARD_PX ? hidden : 0;
}

export function useKeyboardInset(): number {
  const { height, offsetTop } = useVisualViewport();
  const [nativeKeyboardHeight, setNativeKeyboardHeight] = useState(0);

  useEffect(() => {
    const show = (event: { keyboardHeight: number }) =>
      setNativeKeyboardHeight(event.keyboardHeight);
    const hide = () => setNativeKeyboardHeight(0);
    const endings = [
      listenNative('Keyboard', 'keyboardWillShow', show),
      listenNative('Keyboard', 'keyboardDidShow', show),
      listenNative('Keyboard', 'keyboardWillHide', hide),
      listenNative('Keyboard', 'keyboardDidHide', hide),
    ];
    return () => {
      for (const end of endings) end();
    };
  }, []);

  return keyboardInset({
    platform: platformName(),
    nativeKeyboardHeight,
    windowInnerHeight: window.innerHeight,
    viewportHeight: height,
    viewportOffsetTop: offsetTop,
  });
}

/** The part of the page that is visible above the on-screen keyboard. */
export function useVisualViewport(): { height: number; offsetTop: number } {
  const [view, setView] = useState(() => ({ height: window.innerHeight, offsetTop: 0 }));

  useEffect(() => {
    const viewport = window.visualViewport;
    if (!viewport) return;
    const follow = () => setView({ height: viewport.height, offsetTop: viewport.offsetTop });
    viewport.addEventListener('resize', follow);
    viewport.addEventListener('scroll', follow);
    return () => {
      viewport.removeEventListener('resize', follow);
      viewport.removeEventListener('scroll', follow);
    };
  }, []);

  return view;
}
