import { expect, test, vi } from 'vitest';
import { takeAnswer } from './takeAnswer.ts';

test('after the returned cleanup function has run, neither `take` nor `fail` is called', async () => {
  const take = vi.fn();
  const fail = vi.fn();
  takeAnswer(Promise.resolve('late'), take, fail)();
  takeAnswer(Promise.reject(new Error('late')), take, fail)();
  takeAnswer(Promise.resolve('in time'), take, fail);
  await vi.waitFor(() => expect(take).toHaveBeenCalled());
  expect(take.mock.calls).toEqual([['in time']]);
  expect(fail).not.toHaveBeenCalled();
});
