import type { Transaction } from '@electric-sql/pglite';
import { RequestError } from './http.ts';
import { identifier } from './query.ts';
import type { Result } from './tables.ts';

interface Procedure {
  /** Names and types of the arguments, as a column list. */
  args: string;
  isSet: boolean;
  isVoid: boolean;
  /** Whether the procedure returns named columns, even if only one. */
  hasColumns: boolean;
}

/** Calls a procedure with named arguments, given as a JSON object. */
export async function callProcedure(tx: Transaction, name: string, body: string): Promise<Result> {
  const names = Object.keys(JSON.parse(body));
  const { args, isSet, isVoid, hasColumns } = await findProcedure(tx, name, names);

  const values = names.map((arg) => `${identifier(arg)} => given.${identifier(arg)}`).join(', ');
  const source = names.length > 0 ? `json_to_record($1::text::json) as given(${args}), ` : '';
  const result = `public.${identifier(name)}(${values})`;
  const call = `from ${source} ${hasColumns ? `lateral (select * from ${result})` : result} as result`;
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
    `select p.proretset as "isSet", p.prorettype = 'void'::regtype as "isVoid",
       t.typtype = 'c' or coalesce(p.proargmodes && '{o,b,t}', false) as "hasColumns", (
       select coalesce(string_agg(format('%I %s', a.name, format_type(a.type, null)), ', '), '')
       from unnest(p.proargnames[:p.pronargs], p.proargtypes::oid[]) as a(name, type)
       where a.name = any($2)) as args
     from pg_proc p join pg_type t on t.oid = p.prorettype
     where p.pronamespace = 'public'::regnamespace and p.proname = $1
       and coalesce(p.proargnames[:p.pronargs], '{}') @> $2
       and p.pronargs - p.pronargdefaults <= cardinality($2::text[])`,
    [name, names],
  );
  if (rows[0]) return rows[0];
  const message = `Could not find the function public.${name}(${names.join(', ')})`;
  throw new RequestError(404, { code: 'PGRST202', message, details: null, hint: null });
}
