import { expect, test, vi } from 'vitest';
import { takeAnswer } from './takeAnswer.ts';

test('an effect that has ended gets neither answer nor failure', async () => {
  const take = vi.fn();
  const fail = vi.fn();
  takeAnswer(Promise.resolve('late'), take, fail)();
  takeAnswer(Promise.reject(new Error('late')), take, fail)();
  takeAnswer(Promise.resolve('in time'), take, fail);
  await vi.waitFor(() => expect(take).toHaveBeenCalled());
  expect(take.mock.calls).toEqual([['in time']]);
  expect(fail).not.toHaveBeenCalled();
});
