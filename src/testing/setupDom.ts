import 'fake-indexeddb/auto';
import { cleanup, configure } from '@testing-library/react';
import { afterEach, beforeEach } from 'vitest';
import { pretendNativeShell } from './nativeShell.ts';

afterEach(cleanup);
configure({ asyncUtilTimeout: 15_000 });

// Without animations a closed dialog is gone at once. A test that stores settings turns them on.
beforeEach(() => {
  document.documentElement.dataset.anim = 'minimal';
});

// What the test document lacks and the kit calls without asking.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
Element.prototype.scrollIntoView ??= () => {};
Element.prototype.scrollBy ??= () => {};
// Would throw for a dispatched event, which has no active pointer.
Element.prototype.setPointerCapture = () => {};

afterEach(() => pretendNativeShell('web'));
