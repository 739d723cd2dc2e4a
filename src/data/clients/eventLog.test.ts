import { beforeEach, expect, test, vi } from 'vitest';
import { openBackend } from './backend.ts';
import { addBreadcrumb } from './crashReports.ts';
import { logEvent } from './eventLog.ts';

vi.mock('./backend.ts');
vi.mock('./crashReports.ts');

const rpc = vi.fn();

beforeEach(() => {
  vi.resetAllMocks();
  vi.mocked(openBackend).mockResolvedValue({ rpc } as never);
});

test('an event is sent to the crash reporter and to the backend', async () => {
  rpc.mockResolvedValue({ error: null });
  logEvent('warn', 'login', 'Falsches Passwort');
  await expect.poll(() => rpc).toHaveBeenCalled();

  const breadcrumb = { category: 'login', message: 'Falsches Passwort', level: 'warning' };
  expect(addBreadcrumb).toHaveBeenCalledWith(expect.objectContaining(breadcrumb));
  expect(rpc).toHaveBeenCalledWith('log_app_event', {
    p_level: 'warn',
    p_source: 'login',
    p_message: 'Falsches Passwort',
    p_meta: null,
  });
});

test('events contain no one-time codes', async () => {
  rpc.mockResolvedValue({ error: null });
  logEvent('debug', 'ui-crash', 'x', { url: '/?code=geheim&state=auch&klasse=8b' });
  await expect.poll(() => rpc).toHaveBeenCalled();

  const data = { url: '/?code=&state=&klasse=8b' };
  expect(addBreadcrumb).toHaveBeenCalledWith(expect.objectContaining({ level: 'info', data }));
  expect(rpc.mock.lastCall?.[1]).toMatchObject({ p_level: 'debug', p_meta: data });
});

test.each([
  ['an error answer', () => rpc.mockResolvedValue({ error: { message: 'voll' } })],
  ['a lost connection', () => rpc.mockRejectedValue(new Error('offline'))],
  ['a client that does not load', () => vi.mocked(openBackend).mockRejectedValue(new Error('x'))],
])('%s causes one console warning and no error', async (_case, fail) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  fail();
  logEvent('info', 'ai-cards-generated', '12 Karten erzeugt');
  await expect.poll(() => warn).toHaveBeenCalledOnce();
});
