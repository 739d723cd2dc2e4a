import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { fetchSelectableSchools, schoolPlaceText, searchWords } from './schoolService.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../clients/backend.ts', () => ({ openBackend: async () => account.client }));

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  const { id, client } = await backend.signUp('mia@schule.example');
  account.client = client;
  await backend.sql(`
    delete from schools;
    insert into schools (name, region_subdivision, city, postal_code, approved, latitude, longitude, proposed_by) values
      ('Goethe-Gymnasium', 'DE-BY', 'Regensburg', '93049', true, 48, 11, null),
      ('Goethe-Realschule', 'DE-BY', 'Bayreuth', '95444', true, 48, 11, null),
      ('Goetheschule', 'DE-HE', 'Kassel', '34125', true, 48, 11, null),
      ('Goethe-Zentrum', 'DE-BY', 'München', '80331', false, 48, 11, '${id}'),
      ('Goethe-Werkstatt', 'DE-BY', 'München', '80331', false, 48, 11, null),
      ('Waldschule', 'DE-NI', 'Celle', '29221', false, 48, 11, '${id}');
    insert into schools (name, region_subdivision, city, postal_code, approved, latitude, longitude)
      select 'Schule ' || n, 'DE-NI', 'Celle', '29221', true, 48, 11 from generate_series(1, 50) n`);
}, 60_000);
afterAll(() => backend.close());

test.each<[rule: string, query: string, state: string, schools: string[]]>([
  ['own proposals come first', 'goethe', 'DE-BY', ['-Zentrum', '-Gymnasium', '-Realschule']],
  ['without a state, all states are searched', 'goethe kassel', '', ['schule']],
  ['without a match in the state, all are searched', 'goetheschule', 'DE-BY', ['schule']],
  ['words may be in name or town, in any order', 'regensburg gymnasium', '', ['-Gymnasium']],
  ['without a match, the two longest words are used', 'goethe am regensburg', '', ['-Gymnasium']],
  ['characters of the filter syntax are ignored', 'goethe%,(bayreuth)', '', ['-Realschule']],
])('schools: %s', async (_rule, query, state, schools) => {
  const found = await fetchSelectableSchools(query, state);
  expect(found.map(({ name }) => name.replace('Goethe', ''))).toEqual(schools);
});

test('an own proposal is found even if more schools match than are listed', async () => {
  const found = await fetchSelectableSchools('schule', 'DE-NI');
  expect(found).toHaveLength(50);
  expect(found[0].name).toBe('Waldschule');
});

test("a proposal is marked as the pupil's own, unless it is a classmate's", async () => {
  const [own] = await fetchSelectableSchools('waldschule');
  expect(schoolPlaceText(own)).toBe('29221 Celle · dein Vorschlag, nur für dich sichtbar');
  const others = { ...own, isOwnProposal: false };
  expect(schoolPlaceText(others)).toBe('29221 Celle · Vorschlag, noch nicht für alle sichtbar');
});

test.each([
  ['St.-Anna-Schule Köln', ['St', 'Anna', 'Schule', 'Köln']],
  ['eins zwei drei vier fünf', ['eins', 'zwei', 'drei', 'vier']],
  ['a Gymnasium', ['Gymnasium']],
  ['a b', ['a', 'b']],
  [' – ', []],
])('searchWords: %s', (query, words) => {
  expect(searchWords(query)).toEqual(words);
});
