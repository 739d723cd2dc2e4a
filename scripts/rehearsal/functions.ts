import { strict as assert } from 'node:assert';
import { SERVICE_KEY } from '../../backend/local/tokens.ts';
import { startImitatedGoogle } from '../../backend/testing/imitatedGoogle.ts';
import { startImitatedMailServer } from '../../backend/testing/imitatedMailServer.ts';
import { startImitatedProvider } from '../../backend/testing/imitatedProvider.ts';
import { createPupils } from '../../backend/testing/pupils.ts';
import { newPushSettings } from '../../backend/testing/pushSettings.ts';
import { startTestBackend, type TestUser } from '../../backend/testing/startTestBackend.ts';
import { downloadPackages, FUNCTION_NAMES, startFunction } from './deno.ts';
import { APP_URL, JOB_SECRET, type Stage, TRIALS } from './trials.ts';

/** Starts each function in Deno and runs its trial, with the local backend as its backend. */
export async function rehearseFunctions(): Promise<void> {
  assert.deepEqual(Object.keys(TRIALS).sort(), FUNCTION_NAMES.toSorted(), 'One trial per function');
  downloadPackages();
  const backend = await startTestBackend();
  const model = await startImitatedProvider();
  const google = await startImitatedGoogle();
  const mailServer = await startImitatedMailServer();
  const settings = {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: SERVICE_KEY,
    APP_URL,
    JOB_SECRET,
    SMTP_URL: mailServer.url,
    MAIL_FROM: 'pultino <post@pultino.example>',
    // The functions can only reach this machine, and so no holiday service.
    VITE_HOLIDAY_SERVICE_URL: '',
    AI_API_KEY: 'key',
    AI_BASE_URL: model.url,
    AI_SPEECH_MODEL: 'speech',
    AI_VOICE_EN: 'voice',
    ...google.settings,
    ...newPushSettings(),
  };

  try {
    const pupils = await createPupils(backend);
    for (const [name, trial] of Object.entries(TRIALS)) {
      const { url, close } = await startFunction(name, settings);
      const post: Stage['post'] = (caller, body) => postAs(caller, url, body);
      await trial({ ...pupils, backend, model, mails: mailServer.mails, url, post }).finally(close);
      console.log(`Deno: ${name} works.`);
    }
  } finally {
    for (const server of [model, google, mailServer]) server.close();
    await backend.close();
  }
}

async function postAs(caller: TestUser | string, url: string, body = {}): Promise<string> {
  const token =
    typeof caller === 'string'
      ? caller
      : (await caller.client.auth.getSession()).data.session?.access_token;
  const response = await fetch(url, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}`, origin: APP_URL },
    body: JSON.stringify(body),
  });
  const answer = await response.text();
  assert.equal(response.status, 200, `${url} answered ${response.status}: ${answer}`);
  assert.equal(response.headers.get('access-control-allow-origin'), APP_URL);
  return answer;
}
