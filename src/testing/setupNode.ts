import 'fake-indexeddb/auto';
import { afterEach } from 'vitest';
import { pretendNativeShell } from './nativeShell.ts';

// Simulates the device storage, which Node lacks.
const texts = new Map<string, string>();
globalThis.localStorage ??= {
  get length() {
    return texts.size;
  },
  key: (index) => [...texts.keys()][index] ?? null,
  getItem: (key) => texts.get(key) ?? null,
  setItem: (key, text) => void texts.set(key, String(text)),
  removeItem: (key) => void texts.delete(key),
  clear: () => texts.clear(),
};

afterEach(() => pretendNativeShell('web'));
