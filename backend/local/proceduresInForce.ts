import { join } from 'node:path';
import type { Database } from './database.ts';

export const PROCEDURES_FILE = join(import.meta.dirname, '../procedures.sql');

const HEADER = `-- Generated from backend/migrations by \`npm run types\`. Do not edit.
-- The procedures as they are now: several migrations can define the same one, and only the last counts.
`;

const DEFINITIONS = `select pg_get_functiondef(p.oid) as definition
  from pg_proc p join pg_namespace n on n.oid = p.pronamespace
  where n.nspname in ('private', 'public') and p.prokind in ('f', 'p')
    and not exists (select from pg_depend d where d.objid = p.oid and d.deptype = 'e')
  order by p.proname collate "C", n.nspname, p.oid::regprocedure::text collate "C"`;

export async function listProceduresInForce({ sql }: Database): Promise<string> {
  const { rows } = await sql.query<{ definition: string }>(DEFINITIONS);
  return [HEADER, ...rows.map(({ definition }) => `${definition.trimEnd()};\n`)].join('\n');
}
