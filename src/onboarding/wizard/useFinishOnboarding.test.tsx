import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { restart } from '#/testing/testStore.ts';
import { NO_ANSWERS, withGrade, withRegion } from '../answers/answers.ts';
import { useFinishOnboarding } from './useFinishOnboarding.ts';

const persist = vi.fn(async () => true);
Object.assign(navigator, { storage: { persist } });
vi.stubGlobal('fetch', async () => Response.json([]));

beforeEach(async () => {
  // Spring: the calendar alone would give the second half of either year.
  setClock(new Date(2026, 3, 20).getTime());
  persist.mockClear();
  await db.delete({ disableAutoOpen: false });
  await restart();
});
afterEach(() => setClock(null));

async function finishIn(grade: number): Promise<void> {
  const inBavaria = withRegion(NO_ANSWERS, { country: 'DE', subdivision: 'DE-BY' });
  const answers = withGrade(inBavaria, grade);
  const { result } = renderHook(() => useFinishOnboarding(answers));
  await act(() => result.current.run());
  expect(result.current.error).toBeNull();
}

test.each([
  [12, 1],
  [13, 3],
])('after the setup in grade %i, half-year %i is active', async (grade, term) => {
  await finishIn(grade);
  expect(useAppStore.getState().activeTerm).toBe(term);
});

test('the end of the setup asks the browser to keep the planner', async () => {
  await finishIn(9);
  expect(persist).toHaveBeenCalledOnce();
});
