import { expect, test } from 'vitest';
import { resolveSubPage, tabLabelForPath } from './mainTabs.ts';
import { quickPickCenter } from './quickPickCenter.ts';

test.each([
  ['/noten/mathe', 'Noten › Fach'],
  ['/profil', 'Socials › Profil'],
  ['/freunde/1', 'Socials › Profil'],
  ['/karteikarten', 'Lernen › Karteikarten'],
  ['/karteikarten/1', 'Lernen › Karteikarten'],
  ['/lernen/statistik', 'Lernen › Statistik'],
  ['/noten', null],
  ['/lernen/fokus', null],
  ['/profile', null],
  ['/einstellungen', null],
])('%s belongs to %s', (path, place) => {
  const sub = resolveSubPage(path);
  expect(sub && `${sub.parent.label} › ${sub.label}`).toBe(place);
});

test('only a main page has a tab', () => {
  expect(['/', '/noten', '/noten/mathe'].map(tabLabelForPath)).toEqual(['Heute', 'Noten', '']);
});

test.each<[rule: string, tabCenter: number, barWidth: number, center: number]>([
  ['under the tab', 200, 500, 200],
  ['not beyond the left end', 30, 300, 128],
  ['not beyond the right end', 480, 500, 372],
  ['in the middle of a bar without room', 30, 250, 125],
  ['under the tab while the bar has no width', 30, 0, 30],
])('the quick picks are centred %s', (_rule, tabCenter, barWidth, center) => {
  expect(quickPickCenter(tabCenter, barWidth)).toBe(center);
});
