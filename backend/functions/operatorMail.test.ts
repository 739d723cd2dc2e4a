import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startTestBackend, type TestBackend } from '../testing/startTestBackend.ts';
import { mailOperator } from './operatorMail.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  await backend.sql('update schools set reported = true');
});
afterAll(() => backend.close());

const admin = () => createClient(backend.url, SERVICE_KEY);

test('the operator is told how many reports there are since the last mail', async () => {
  const send = vi.fn();
  const { id } = await backend.signUp('anna@example.de');
  await backend.sql(`insert into reports (reporter_id, kind, details, created_at) values
    ('${id}', 'content', '1', '2026-10-01'), ('${id}', 'content', '2', '2026-10-03'), ('${id}', 'member', '3', '2026-10-03')`);
  const report = (since: string) =>
    mailOperator({ admin: admin(), operatorEmail: 'op@example.de', send }, since);
  await report('2026-10-02');
  await report('2026-10-04');
  expect(send.mock.calls).toMatchObject([[{ subject: 'pultino: 2 new reports to check' }]]);
});

test('the operator gets a mail with each school that has no coordinates yet, and only once', async () => {
  const send = vi.fn();
  const report = (operatorEmail?: string) =>
    mailOperator({ admin: admin(), operatorEmail, send }, '2100-01-01');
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
