import { expect, test } from 'vitest';
import { entryViewFor, type PublicEntryView } from './entryView.ts';

test.each<[address: string, view: PublicEntryView]>([
  ['/', 'landing'],
  ['/LOGIN', 'login'],
  ['/login/', 'landing'],
  ['/setup', 'setup'],
  ['/setup?auth=login', 'login'],
  ['/noten?auth=signup', 'setup'],
])('%s shows the view "%s", or the setup if one was interrupted', (address, view) => {
  const [path, query = ''] = address.split('?');
  expect(entryViewFor({ path, query, hasSetup: false })).toBe(view);
  expect(entryViewFor({ path, query, hasSetup: true })).toBe('setup');
});
