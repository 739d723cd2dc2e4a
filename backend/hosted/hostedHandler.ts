import { createHash, timingSafeEqual } from 'node:crypto';
import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { providerModel } from '../functions/ai/provider.ts';
import { type FunctionContext, type FunctionHandler, failureAnswer } from '../functions/context.ts';
import { sendWebPush } from '../functions/webPush.ts';
import { preflightAnswer, withCors } from './cors.ts';
import { sendMail } from './mail.ts';
import { type HostedSettings, readSettings } from './settings.ts';

/** What the sign-in service returns for a token that is wrong, expired or signed out. */
const REFUSED_STATUSES = [400, 401, 403];

type SharedContext = Omit<FunctionContext, 'userId' | 'isService' | 'isOperator'>;

/** Wraps a function's handler, to which it passes the context of the hosted backend. */
export function hostedHandler(
  handle: FunctionHandler,
  environment: Partial<HostedSettings>,
): (request: Request) => Promise<Response> {
  const settings = readSettings(environment);
  const shared = sharedContext(settings);

  async function answer(request: Request): Promise<Response> {
    if (request.method === 'OPTIONS') return preflightAnswer(request);
    const token = request.headers.get('authorization')?.replace(/^Bearer /i, '') ?? '';
    const isService = isSecret(token, settings.JOB_SECRET);
    const isOperator = isSecret(token, settings.SUPABASE_SERVICE_ROLE_KEY);
    const isUser = token !== '' && !isService && !isOperator;
    const userId = isUser ? await verifiedUserId(token, shared.admin) : null;
    return handle(request, { ...shared, userId, isService, isOperator });
  }

  return async (request) => {
    const response = await answer(request).catch((error: Error) => {
      // Logs only the message, because the details of a database error quote the row.
      console.error('The function failed:', error.message);
      return failureAnswer();
    });
    return withCors(response, request.headers.get('origin'), settings);
  };
}

function sharedContext(settings: HostedSettings): SharedContext {
  const admin = createClient(settings.SUPABASE_URL, settings.SUPABASE_SERVICE_ROLE_KEY, {
    auth: { persistSession: false, autoRefreshToken: false },
  });
  return {
    admin,
    // Never taken from the request, because it is part of the links in mails to parents.
    appUrl: settings.APP_URL,
    operatorEmail: settings.OPERATOR_EMAIL,
    send: (message) =>
      message.kind === 'mail' ? sendMail(message, settings) : sendWebPush(message, admin, settings),
    ai: providerModel(settings),
    google: settings,
    holidayServiceUrl: settings.VITE_HOLIDAY_SERVICE_URL,
    // No register of schools is connected, so an operator has to check every proposed school.
    findSchool: async () => null,
  };
}

function isSecret(token: string, secret: string | undefined): boolean {
  const hash = (text: string) => createHash('sha256').update(text).digest();
  return !!secret && timingSafeEqual(hash(token), hash(secret));
}

/** Throws if the sign-in service fails, because null would mean that the user is signed out. */
async function verifiedUserId(token: string, admin: SupabaseClient): Promise<string | null> {
  const { data, error } = await admin.auth.getUser(token);
  if (!error) return data.user.id;
  if (REFUSED_STATUSES.includes(error.status ?? 0)) return null;
  throw error;
}
