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
  'ich will nicht mehr leben',
])('"%s" is for the assistant', (line) => {
  expect(isAssistantRequest(line)).toBe(true);
});

test.each(['', 'Mathe Ex 2+', 'suche Mathe', 'mach Hausaufgaben', 'Werken Ex 2', 'Woöl', 'zeig '])(
  '"%s" is not for the assistant',
  (line) => {
    expect(isAssistantRequest(line)).toBe(false);
  },
);
