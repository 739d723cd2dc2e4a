import 'fake-indexeddb/auto';
import { cleanup, configure } from '@testing-library/react';
import { afterEach, beforeEach } from 'vitest';
import { pretendNativeShell } from './nativeShell.ts';

afterEach(cleanup);
configure({ asyncUtilTimeout: 15_000 });

// Without animations, a closed dialog disappears at once. They are turned off before each test,
// because a test that stores settings turns them on again.
beforeEach(() => {
  document.documentElement.dataset.anim = 'minimal';
});

// Browser functions that the test document lacks.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
Element.prototype.scrollIntoView ??= () => {};
Element.prototype.scrollBy ??= () => {};
// The original function throws for a simulated event, which has no active pointer.
Element.prototype.setPointerCapture = () => {};

afterEach(() => pretendNativeShell('web'));
