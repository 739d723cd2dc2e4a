import type { Transaction } from '@electric-sql/pglite';
import { type Database, runAs } from './database.ts';
import { RequestError } from './http.ts';
import { callProcedure } from './procedures.ts';
import { answerTable, type Result } from './tables.ts';
import type { Caller } from './tokens.ts';

/** Answers `/rest/v1/<table>` and `/rest/v1/rpc/<procedure>`. */
export async function answerRest(
  db: Database,
  caller: Caller,
  request: Request,
): Promise<Response> {
  const url = new URL(request.url);
  const [name = '', procedure] = url.pathname.split('/').slice(3).map(decodeURIComponent);
  const body = await request.text();
  const wantsObject = request.headers.get('accept')?.includes('vnd.pgrst.object') ?? false;

  try {
    const work = async (tx: Transaction) => {
      const done = procedure
        ? await callProcedure(tx, procedure, body || queryArguments(url.searchParams))
        : await answerTable(tx, name, request, body);
      if (wantsObject && done.body?.startsWith('[')) return singleRow(done);
      return done;
    };
    const result = await runAs(db, caller, work, request.headers);
    const isInsert = request.method === 'POST' && !procedure;
    return toResponse(result, isInsert ? 201 : 200, url.searchParams);
  } catch (error) {
    throw toRequestError(error, caller);
  }
}

function queryArguments(params: URLSearchParams): string {
  return JSON.stringify(Object.fromEntries(params));
}

function singleRow(result: Result): Result {
  if (result.rowCount === 1) return { ...result, body: result.body?.slice(1, -1) ?? null };
  throw new RequestError(406, {
    code: 'PGRST116',
    message: 'Cannot coerce the result to a single JSON object',
    details: `The result contains ${result.rowCount} rows`,
    hint: null,
  });
}

function toResponse(result: Result, status: number, params: URLSearchParams): Response {
  const headers = new Headers({ 'content-type': 'application/json; charset=utf-8' });
  if (result.total !== undefined) {
    const first = Number(params.get('offset') ?? 0);
    const range = result.rowCount > 0 ? `${first}-${first + result.rowCount - 1}` : '*';
    headers.set('content-range', `${range}/${result.total}`);
  }
  if (result.body === null) return new Response(null, { status: status === 200 ? 204 : status });
  return new Response(result.body, { status, headers });
}

function toRequestError(error: unknown, caller: Caller): unknown {
  const { code, message, detail, hint } = error as Record<string, string | undefined>;
  if (error instanceof RequestError || !code) return error;
  const body = { code, message, details: detail ?? null, hint: hint ?? null };
  return new RequestError(errorStatus(code, caller), body);
}

function errorStatus(code: string, caller: Caller): number {
  switch (code) {
    case '42501':
      return caller.role === 'anon' ? 401 : 403;
    case '23503':
    case '23505':
      return 409;
    case '42P01':
    case '42883':
      return 404;
    default:
      return 400;
  }
}
