import type { KeyboardPlugin, KeyboardResize } from '@capacitor/keyboard';
import { useEffect, useState } from 'react';
import { isIos, nativePlugin } from '#/data/device/platform.ts';
import { useKeyboardInset } from '#/shell/touch/useKeyboardInset.ts';

/**
 * Keeps the iOS app from resizing or scrolling the page for the keyboard: `QuickCaptureBar` rises
 * above the keyboard instead.
 */
export function useBarKeyboard() {
  const [isFocused, setIsFocused] = useState(false);
  const inset = useKeyboardInset();
  const keyboardHeight = isFocused ? inset : 0;
  const isRaised = keyboardHeight > 0;

  useEffect(() => {
    setResizeMode('none');
    return () => {
      setPageScrolling(true);
      setResizeMode('native');
    };
  }, []);

  useEffect(() => {
    if (isRaised) setPageScrolling(false);
  }, [isRaised]);

  return {
    /** In px; 0 unless the input has the focus and a keyboard covers the page. */
    keyboardHeight,
    onPointerDown: () => setPageScrolling(false),
    onFocus: () => setIsFocused(true),
    onBlur() {
      setIsFocused(false);
      setPageScrolling(true);
    },
  };
}

function setResizeMode(mode: `${KeyboardResize}`): void {
  iosKeyboard()
    ?.setResizeMode({ mode: mode as KeyboardResize })
    .catch(logFailure);
}

function setPageScrolling(isEnabled: boolean): void {
  iosKeyboard()?.setScroll({ isDisabled: !isEnabled }).catch(logFailure);
}

const iosKeyboard = () => (isIos() ? nativePlugin<KeyboardPlugin>('Keyboard') : null);
const logFailure = (error: unknown) => console.warn('useBarKeyboard error:', error);
