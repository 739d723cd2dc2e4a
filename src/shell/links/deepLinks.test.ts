import { expect, test } from 'vitest';
import { APP_ID } from '#/data/device/hosts.ts';
import { parseAppLink } from './deepLinks.ts';

const LONG = 'x'.repeat(161);

test.each<[link: string, meaning: object | null]>([
  ['open/planen?view=week&x=1', { kind: 'page', path: '/planen?view=week' }],
  ['open/noten/maths-1', { kind: 'page', path: '/noten/maths-1' }],
  ['open?action=add_task', { kind: 'page', path: '/' }],
  ['open/einstellungen?section=sched%20ule', { kind: 'page', path: '/einstellungen' }],
  ['open/noten?view=overview&open=g1', { kind: 'page', path: '/noten?open=g1&view=overview' }],
  [`open/planen?open=${LONG}`, { kind: 'page', path: '/planen' }],
  ['open/lernen/fokus', null],
  ['open/planen/', null],
  ['open/profil', null],
  ['open/noten/%2e%2e%2fadmin', null],
  ['openx/planen', null],
  ['action=add_task&subjectId=%20%20', { kind: 'action', action: { kind: 'add_task' } }],
  [
    'action=take_photo&subjectId=maths',
    { kind: 'action', action: { kind: 'take_photo', subjectId: 'maths' } },
  ],
  [`x?action=add_task&subjectId=${LONG}`, { kind: 'action', action: { kind: 'add_task' } }],
  ['today', { kind: 'action', action: { kind: 'open_today' } }],
  ['today?action=take_photo', { kind: 'action', action: { kind: 'take_photo' } }],
  ['live-activity?action=dance', { kind: 'action', action: { kind: 'open_today' } }],
  ['x?action=open_focus', { kind: 'page', path: '/lernen/fokus' }],
  ['x?action=dance', null],
  ['auth-callback?code=1', null],
  ['google-tasks', null],
  [
    'google-tasks?section=integrations&google_tasks_code=1%2F2',
    { kind: 'page', path: '/einstellungen?section=integrations&google_tasks_code=1%2F2' },
  ],
])("in the app's own scheme, %s means %j", (rest, meaning) => {
  expect(parseAppLink(`${APP_ID}://${rest}`)).toEqual(meaning);
});

test.each<[link: string, meaning: object | null]>([
  ['merkheft://karten?import=z_1', { kind: 'deck', path: '/karten?import=z_1' }],
  ['https://app.pultino.example/karten?import=1', { kind: 'deck', path: '/karten?import=1' }],
  ['https://app.pultino.example/karteikarten', { kind: 'deck', path: '/karteikarten' }],
  ['https://karten/', null],
  ['https://app.pultino.example/karten/1', null],
  ['merkheft://open/planen', null],
  ['merkheft://join?friend=ABCDEF', { kind: 'invite', invite: { code: 'ABCDEF' } }],
  ['kein Link', null],
])('the address %s means %j', (link, meaning) => {
  if (meaning) expect(parseAppLink(link)).toMatchObject(meaning);
  else expect(parseAppLink(link)).toBeNull();
});
