import type { Transaction } from '@electric-sql/pglite';
import { type Database, runAs } from './database.ts';
import { RequestError } from './http.ts';
import { columnList, identifier, literal, orderClause, whereClause } from './query.ts';
import type { Caller } from './tokens.ts';

const MAX_ROWS = 1000;

interface Result {
  /** JSON text; null where nothing is answered. */
  body: string | null;
  rowCount: number;
  /** All rows that match, whatever the range; only when asked for. */
  total?: number;
}

/** `/rest/v1/<table>` and `/rest/v1/rpc/<procedure>` */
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
    const result = await runAs(db, caller, async (tx) => {
      const done = procedure
        ? await callProcedure(tx, procedure, body || queryArguments(url.searchParams))
        : await answerTable(tx, name, request, body);
      if (wantsObject && done.body?.startsWith('[')) return singleRow(done);
      return done;
    });
    const isInsert = request.method === 'POST' && !procedure;
    return toResponse(result, isInsert ? 201 : 200, url.searchParams);
  } catch (error) {
    throw toRequestError(error, caller);
  }
}

function answerTable(
  tx: Transaction,
  name: string,
  request: Request,
  body: string,
): Promise<Result> {
  const params = new URL(request.url).searchParams;
  const prefer = request.headers.get('prefer') ?? '';
  const table = `public.${identifier(name)}`;
  const returning = prefer.includes('return=representation')
    ? columnList(params.get('select'))
    : null;

  switch (request.method) {
    case 'POST':
      return insertRows(tx, name, params, prefer, body, returning);
    case 'PATCH': {
      const columns = Object.keys(JSON.parse(body)).map(identifier).join(', ');
      const values = `select ${columns} from json_populate_record(null::${table}, $1::text::json)`;
      const update = `update ${table} set (${columns}) = (${values}) ${whereClause(params)}`;
      return write(tx, update, returning, [body]);
    }
    case 'DELETE':
      return write(tx, `delete from ${table} ${whereClause(params)}`, returning, []);
    default:
      return selectRows(tx, table, params, prefer.includes('count=exact'));
  }
}

async function selectRows(
  tx: Transaction,
  table: string,
  params: URLSearchParams,
  isCounted: boolean,
): Promise<Result> {
  const where = whereClause(params);
  const limit = Math.min(Number(params.get('limit') ?? MAX_ROWS), MAX_ROWS);
  const range = `limit ${limit} offset ${Number(params.get('offset') ?? 0)}`;
  const columns = columnList(params.get('select'));
  const result = await readRows(
    tx,
    `select ${columns} from ${table} ${where} ${orderClause(params.get('order'))} ${range}`,
  );
  if (!isCounted) return result;

  const { rows } = await tx.query<{ total: number }>(
    `select count(*)::int as total from ${table} ${where}`,
  );
  return { ...result, total: rows[0]?.total ?? 0 };
}

async function insertRows(
  tx: Transaction,
  name: string,
  params: URLSearchParams,
  prefer: string,
  body: string,
  returning: string | null,
): Promise<Result> {
  const records = [JSON.parse(body)].flat() as object[];
  if (records.length === 0) return { body: '[]', rowCount: 0 };

  const table = `public.${identifier(name)}`;
  const columns = [...new Set(records.flatMap(Object.keys))].map(identifier);
  const list = columns.join(', ');
  const rows = `select ${list} from json_populate_recordset(null::${table}, $1::text::json)`;
  const conflict = await conflictClause(tx, table, columns, params.get('on_conflict'), prefer);
  const insert = `insert into ${table} (${list}) ${rows} ${conflict}`;
  return write(tx, insert, returning, [JSON.stringify(records)]);
}

async function conflictClause(
  tx: Transaction,
  table: string,
  columns: string[],
  onConflict: string | null,
  prefer: string,
): Promise<string> {
  const resolution = /resolution=(merge|ignore)-duplicates/.exec(prefer)?.[1];
  if (!resolution) return '';
  const key = onConflict ? columnList(onConflict) : await primaryKey(tx, table);
  if (resolution === 'ignore') return `on conflict (${key}) do nothing`;
  const updates = columns.map((column) => `${column} = excluded.${column}`);
  return `on conflict (${key}) do update set ${updates.join(', ')}`;
}

async function primaryKey(tx: Transaction, table: string): Promise<string> {
  const { rows } = await tx.query<{ name: string }>(
    `select a.attname as name from pg_index i
     join pg_attribute a on a.attrelid = i.indrelid and a.attnum = any(i.indkey)
     where i.indisprimary and i.indrelid = ${literal(table)}::regclass`,
  );
  return rows.map(({ name }) => identifier(name)).join(', ');
}

/** Answers the `returning` columns of the written rows, or nothing. */
async function write(
  tx: Transaction,
  statement: string,
  returning: string | null,
  values: string[],
): Promise<Result> {
  if (returning) return readRows(tx, `${statement} returning ${returning}`, values);
  await tx.query(statement, values);
  return { body: null, rowCount: 0 };
}

async function readRows(tx: Transaction, query: string, values: string[] = []): Promise<Result> {
  const { rows } = await tx.query<{ body: string; rowCount: number }>(
    `with found as (${query})
     select coalesce(json_agg(found), '[]')::text as body, count(*)::int as "rowCount" from found`,
    values,
  );
  return rows[0] ?? { body: '[]', rowCount: 0 };
}

interface Procedure {
  /** Names and types of the arguments, as a column list. */
  args: string;
  isSet: boolean;
  isVoid: boolean;
}

async function callProcedure(tx: Transaction, name: string, body: string): Promise<Result> {
  const names = Object.keys(JSON.parse(body));
  const { args, isSet, isVoid } = await findProcedure(tx, name, names);

  const values = names.map((arg) => `${identifier(arg)} => given.${identifier(arg)}`).join(', ');
  const source = names.length > 0 ? `json_to_record($1::text::json) as given(${args}), ` : '';
  const call = `from ${source} public.${identifier(name)}(${values}) as result`;
  const parameters = names.length > 0 ? [body] : [];

  if (isVoid) {
    await tx.query(`select 1 ${call}`, parameters);
    return { body: null, rowCount: 0 };
  }
  const answer = isSet ? "coalesce(json_agg(result), '[]')" : '(array_agg(to_json(result)))[1]';
  const { rows } = await tx.query<{ body: string | null; rowCount: number }>(
    `select ${answer}::text as body, count(*)::int as "rowCount" ${call}`,
    parameters,
  );
  return { body: rows[0]?.body ?? 'null', rowCount: rows[0]?.rowCount ?? 0 };
}

async function findProcedure(tx: Transaction, name: string, names: string[]): Promise<Procedure> {
  const { rows } = await tx.query<Procedure>(
    `select p.proretset as "isSet", p.prorettype = 'void'::regtype as "isVoid", (
       select coalesce(string_agg(format('%I %s', a.name, format_type(a.type, null)), ', '), '')
       from unnest(p.proargnames[:p.pronargs], p.proargtypes::oid[]) as a(name, type)
       where a.name = any($2)) as args
     from pg_proc p
     where p.pronamespace = 'public'::regnamespace and p.proname = $1
       and coalesce(p.proargnames[:p.pronargs], '{}') @> $2
       and p.pronargs - p.pronargdefaults <= cardinality($2::text[])`,
    [name, names],
  );
  if (rows[0]) return rows[0];
  const message = `Could not find the function public.${name}(${names.join(', ')})`;
  throw new RequestError(404, { code: 'PGRST202', message, details: null, hint: null });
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
