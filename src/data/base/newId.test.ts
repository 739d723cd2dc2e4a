import { afterEach, expect, test, vi } from 'vitest';
import { newId } from './newId.ts';

afterEach(() => vi.unstubAllGlobals());

test('newId: without a UUID generator the ids still differ', () => {
  vi.stubGlobal('crypto', {});
  const ids = Array.from({ length: 100 }, newId);

  expect(new Set(ids).size).toBe(100);
  for (const id of ids) expect(id).toMatch(/^id-[0-9a-z]+$/);
});
