import { expect, test } from 'vitest';
import { isAssistantRequest } from './assistantRequest.ts';

test.each([
  'Mathe Ex?',
  ' wann ist Mathe',
  'Hallo',
  'hab   ich morgen frei',
  'bitte mach die letzte Note rückgängig',
  'nimm das zurück',
  'Ändere die Note',
  'bitte öffne Noten',
])('"%s" is for the assistant', (line) => {
  expect(isAssistantRequest(line)).toBe(true);
});

test.each(['', 'Mathe Ex 2+', 'suche Mathe', 'mach Hausaufgaben', 'zeig '])(
  '"%s" is not for the assistant',
  (line) => {
    expect(isAssistantRequest(line)).toBe(false);
  },
);

test.each(['Werken Ex 2', 'Woöl'])('"%s" does not begin with a question word', (line) => {
  expect(isAssistantRequest(line)).toBe(false);
});
