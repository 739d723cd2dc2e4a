import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emitNativeAction, type NativeAction, onNativeAction } from './nativeActions.ts';

const ADD_TASK: NativeAction = { kind: 'add_task', subjectId: 'maths' };
const TAKE_PHOTO: NativeAction = { kind: 'take_photo' };

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', new EventTarget());
});

afterEach(() => {
  vi.useRealTimers();
});

test('the newest action waits until there is a listener, and only the first listener gets it', () => {
  emitNativeAction(ADD_TASK);
  emitNativeAction(TAKE_PHOTO);
  const first = vi.fn();
  const second = vi.fn();
  onNativeAction(first);
  onNativeAction(second);
  expect(first).not.toHaveBeenCalled();

  vi.runAllTimers();
  expect(first.mock.calls).toEqual([[TAKE_PHOTO]]);
  expect(second).not.toHaveBeenCalled();
});

test('a listener that unsubscribes at once leaves a waiting action to the next listener', () => {
  emitNativeAction(ADD_TASK);
  const gone = vi.fn();
  onNativeAction(gone)();
  const next = vi.fn();
  onNativeAction(next);

  vi.runAllTimers();
  expect(gone).not.toHaveBeenCalled();
  expect(next.mock.calls).toEqual([[ADD_TASK]]);
});

test('an action that a listener has received is not passed to later listeners', () => {
  const heard = vi.fn();
  const stop = onNativeAction(heard);
  emitNativeAction(ADD_TASK);
  stop();
  const late = vi.fn();
  onNativeAction(late);

  vi.runAllTimers();
  expect(heard.mock.calls).toEqual([[ADD_TASK]]);
  expect(late).not.toHaveBeenCalled();
});
