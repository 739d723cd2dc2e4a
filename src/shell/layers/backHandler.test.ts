import { expect, test, vi } from 'vitest';
import { registerBackHandler, runBackHandlers } from './backHandler.ts';

test('handlers run from high to low priority, the newest of equals first, until one handles the press', () => {
  const asked: string[] = [];
  const pass = (name: string) => () => {
    asked.push(name);
    return false;
  };
  const removers = [
    registerBackHandler(() => void asked.push('page')),
    registerBackHandler(pass('dialog'), 20),
    registerBackHandler(pass('newer dialog'), 20),
    registerBackHandler(pass('section'), 10),
  ];

  expect(runBackHandlers()).toBe(true);
  expect(asked).toEqual(['newer dialog', 'dialog', 'section', 'page']);
  for (const remove of removers) remove();
  expect(runBackHandlers()).toBe(false);
});

test('an error in a handler is logged, and the next handler runs', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const error = new Error('gone');
  const next = vi.fn();
  const removers = [
    registerBackHandler(next),
    registerBackHandler(() => {
      throw error;
    }, 1),
  ];

  expect(runBackHandlers()).toBe(true);
  expect(next).toHaveBeenCalled();
  expect(log).toHaveBeenCalledWith('[BackNavigation] Error in back handler:', error);
  for (const remove of removers) remove();
  log.mockRestore();
});
