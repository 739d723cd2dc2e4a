import { beforeEach, expect, test } from 'vitest';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { useAppStore } from './store.ts';

const store = useAppStore.getState;

beforeEach(() => startWithYear());

test('two quick changes of one record keep both', async () => {
  const { id } = await store().addSubject({
    name: 'Mathe',
    color: '#6366f1',
    category: 'hauptfach',
    system: 'deutschland',
  });
  await Promise.all([
    store().updateSubject(id, { teacher: 'Frau Lindner' }),
    store().updateSubject(id, { room: 'B204' }),
  ]);

  const changed = { teacher: 'Frau Lindner', room: 'B204' };
  expect(store().subjects).toMatchObject([changed]);
  await restart();
  expect(store().subjects).toMatchObject([changed]);
});
