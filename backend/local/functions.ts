import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { createClient } from '@supabase/supabase-js';
import {
  errorAnswer,
  type FunctionContext,
  type FunctionHandler,
  failureAnswer,
  type Message,
} from '../functions/context.ts';
import { type PushSettings, sendWebPush } from '../functions/webPush.ts';
import { type Caller, SERVICE_KEY } from './tokens.ts';

/** `/functions/v1/<name>`, answered by `backend/functions/<name>.ts` */
export async function answerFunction(
  request: Request,
  caller: Caller,
  outbox: Message[],
  {
    push,
    ...providers
  }: Pick<FunctionContext, 'ai' | 'google' | 'holidayServiceUrl'> & { push: PushSettings },
  askBackend: (request: Request) => Promise<Response>,
): Promise<Response> {
  const url = new URL(request.url);
  const handle = await loadFunction(url.pathname.split('/')[3] ?? '');
  if (!handle) return errorAnswer(404, 'Diese Funktion gibt es noch nicht.');

  const admin = createClient(url.origin, SERVICE_KEY, {
    auth: { persistSession: false, autoRefreshToken: false },
    global: { fetch: (input, init) => askBackend(new Request(input, init)) },
  });
  const answer = handle(request, {
    userId: caller.claims.sub ?? null,
    isService: caller.role === 'service_role',
    isOperator: caller.role === 'service_role',
    admin,
    ...providers,
    appUrl: request.headers.get('origin') ?? url.origin,
    async send(message) {
      outbox.push(message);
      if (message.kind === 'push' && push.VAPID_PRIVATE_KEY)
        await sendWebPush(message, admin, push);
    },
    findSchool: async ({ name }) =>
      name.startsWith('Geprüfte ') ? { latitude: 48.14, longitude: 11.57 } : null,
  });
  return answer.catch((error) => {
    console.error(`${url.pathname} failed:`, error);
    return failureAnswer();
  });
}

async function loadFunction(name: string): Promise<FunctionHandler | null> {
  const file = join(import.meta.dirname, `../functions/${name}.ts`);
  if (!/^[a-z-]+$/.test(name) || !existsSync(file)) return null;
  const module = (await import(/* @vite-ignore */ pathToFileURL(file).href)) as {
    handle?: FunctionHandler;
  };
  return module.handle ?? null;
}
