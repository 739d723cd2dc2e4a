import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { findSimilarSchools, proposeSchool, type SchoolProposal } from './schoolProposalService.ts';

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original()),
  openBackend: async () => account.client,
}));

const PROPOSAL = {
  name: 'Waldschule',
  regionSubdivision: 'DE-BY',
  city: 'Hof',
  postalCode: '95028',
};

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  account.client = (await backend.signUp('mia@schule.example')).client;
  await backend.sql(`insert into schools (name, city, approved, latitude, longitude) values
    ('Sophie-Scholl-Realschule', 'Ulm', true, 48, 11), ('Hans-Scholl-Schule', 'Ulm', true, 48, 11),
    ('Gymnasium Wiblingen', 'Ulm', true, 48, 11), ('Sophie-Scholl-Schule', 'Neu-Ulm', true, 48, 11)`);
}, 60_000);
afterAll(() => backend.close());

test.each<[rule: string, name: string, city: string, found: string[]]>([
  [
    'only of the same town, most words in common first',
    'Scholl Sophie Gymnasium',
    ' ulm ',
    ['Sophie-Scholl-Realschule', 'Hans-Scholl-Schule'],
  ],
  ['the kind of school alone finds nothing', 'Gymnasium Ulm', 'Ulm', []],
  ...['%', 'U_m', '*', 'Ulm\\'].map((city): [string, string, string, string[]] => [
    `the town "${city}" is not used as a search pattern`,
    'Scholl',
    city,
    [],
  ]),
])('similar schools: %s', async (_rule, name, city, found) => {
  expect((await findSimilarSchools(name, city)).map((school) => school.name)).toEqual(found);
});

test.each<[fields: Partial<SchoolProposal>, message: string]>([
  [{ name: ' Wald ' }, 'Der Name ist zu kurz'],
  [{ postalCode: '9502a' }, 'fünfstellige Postleitzahl'],
  [{ regionSubdivision: 'AT-7' }, 'vierstellige Postleitzahl'],
  [{ regionSubdivision: '' }, 'Bundesland'],
  [{ name: 'Arschloch-Schule' }, 'unerlaubte Wörter'],
])('a proposal is refused: %o', async (fields, message) => {
  await expect(proposeSchool({ ...PROPOSAL, ...fields })).rejects.toThrow(message);
});

test('a school in Switzerland can be proposed', async () => {
  const swiss = { ...PROPOSAL, regionSubdivision: 'CH', postalCode: '8001' };
  expect(await proposeSchool(swiss)).toMatchObject({ approved: false });
});

// The test backend approves only proposals whose name begins with "Geprüfte".
test.each([
  ['Waldschule', false, /^Eingetragen/],
  ['Geprüfte Waldschule', true, /^Schule bestätigt/],
])('the pupil is told whether "%s" was approved', async (name, approved, note) => {
  expect(await proposeSchool({ ...PROPOSAL, name })).toMatchObject({
    approved,
    note: expect.stringMatching(note),
  });
});
