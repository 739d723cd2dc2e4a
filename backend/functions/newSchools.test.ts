import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';
import { reportNewSchools } from './newSchools.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  await backend.sql('update schools set reported = true');
});
afterAll(() => backend.close());

test('the operator gets a mail with each school that has no coordinates yet, and only once', async () => {
  const send = vi.fn();
  const report = (operatorEmail?: string) =>
    reportNewSchools({ admin: createClient(backend.url, SERVICE_KEY), operatorEmail, send });
  const mailed = () => send.mock.lastCall?.[0].text.match(/\w+schule.*/g);
  const propose = (name: string) =>
    backend.sql(`insert into schools (name, city, postal_code) values ('${name}', 'Hof', '95028')`);
  await propose('Waldschule\n\nSeeschule');
  await backend.sql(
    "insert into schools (name, approved, latitude, longitude) values ('Bergschule', true, 48, 11)",
  );

  await report();
  expect(send).not.toHaveBeenCalled();
  send.mockRejectedValueOnce(new Error('The mail server is down'));
  await expect(report('op@example.de')).rejects.toThrow('The mail server is down');
  await report('op@example.de');
  expect(mailed()).toEqual(['Waldschule Seeschule, 95028 Hof']);

  await report('op@example.de');
  expect(send).toHaveBeenCalledTimes(2);
  await propose('Talschule');
  await report('op@example.de');
  expect(mailed()).toEqual(['Talschule, 95028 Hof']);
});
