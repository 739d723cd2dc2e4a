import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { GoogleSettings } from '../functions/google/googleApi.ts';
import { json, send, toRequest } from '../local/http.ts';

/** So small that a few tasks already take several pages. */
const PAGE_SIZE = 2;

export const GRANTED_CODE = 'granted';

export interface ImitatedTask {
  id: string;
  title: string;
  notes?: string;
  due?: string | null;
  status: string;
  updated: string;
  deleted?: boolean;
}

interface GoogleAccount {
  lists: { id: string; title: string; tasks: ImitatedTask[] }[];
  isRevoked: boolean;
  /** Called for each request with a valid token; a returned response replaces the normal one. */
  intercept?: (request: Request) => Promise<Response | undefined>;
}

/** Imitates Google's token and tasks services on loopback, for one account. */
export async function startImitatedGoogle() {
  const account: GoogleAccount = { lists: [], isRevoked: false };
  const server = createServer(async (req, res) => {
    const request = await toRequest(req);
    send(await (req.url === '/token' ? answerToken : answerTasks)(request, account), res);
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));

  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const settings: GoogleSettings = {
    GOOGLE_CLIENT_ID: 'client',
    GOOGLE_CLIENT_SECRET: 'secret',
    GOOGLE_TOKEN_URL: `${url}/token`,
    GOOGLE_TASKS_URL: url,
  };
  return {
    account,
    settings,
    reset: () => Object.assign(account, { lists: [], isRevoked: false, intercept: undefined }),
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}

export function imitatedTask(fields: Partial<ImitatedTask>): ImitatedTask {
  const updated = new Date().toISOString();
  return { id: crypto.randomUUID(), title: '', status: 'needsAction', updated, ...fields };
}

async function answerToken(request: Request, account: GoogleAccount): Promise<Response> {
  const form = new URLSearchParams(await request.text());
  if (form.get('client_secret') !== 'secret') return json({ error: 'invalid_client' }, 401);
  const tokens = { access_token: 'access', expires_in: 3600 };
  if (form.get('code') === GRANTED_CODE) {
    const scope = 'https://www.googleapis.com/auth/tasks';
    return json({ ...tokens, refresh_token: 'refresh', scope });
  }
  if (form.get('refresh_token') === 'refresh' && !account.isRevoked) return json(tokens);
  return json({ error: 'invalid_grant' }, 400);
}

async function answerTasks(request: Request, account: GoogleAccount): Promise<Response> {
  const isAllowed = request.headers.get('authorization') === 'Bearer access' && !account.isRevoked;
  if (!isAllowed) return json({}, 401);
  const intercepted = await account.intercept?.(request);
  if (intercepted) return intercepted;

  const { pathname, searchParams } = new URL(request.url);
  if (pathname === '/users/@me/lists') {
    if (request.method === 'GET') return page(account.lists, searchParams);
    account.lists.push({ id: crypto.randomUUID(), tasks: [], ...(await request.json()) });
    return json(account.lists.at(-1));
  }

  const [, , listId, , taskId] = pathname.split('/');
  const tasks = account.lists.find(({ id }) => id === listId)?.tasks;
  if (!tasks) return json({}, 404);
  if (request.method === 'GET') {
    const isShown = ({ deleted, status }: ImitatedTask) =>
      (!deleted || searchParams.has('showDeleted')) &&
      (status !== 'completed' || searchParams.has('showHidden'));
    return page(tasks.filter(isShown), searchParams);
  }
  if (request.method === 'POST') {
    tasks.push(imitatedTask(await request.json()));
    return json(tasks.at(-1));
  }

  const task = tasks.find(({ id }) => id === taskId);
  if (!task) return json({}, 404);
  const isDeletion = request.method === 'DELETE';
  const changes = isDeletion ? { deleted: true } : await request.json();
  Object.assign(task, changes, { updated: new Date().toISOString() });
  return isDeletion ? new Response(null, { status: 204 }) : json(task);
}

function page(all: object[], query: URLSearchParams): Response {
  const start = Number(query.get('pageToken'));
  const end = start + PAGE_SIZE;
  return json({
    items: all.length > 0 ? all.slice(start, end) : undefined,
    nextPageToken: end < all.length ? String(end) : undefined,
  });
}
