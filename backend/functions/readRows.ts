import type { SupabaseClient } from '@supabase/supabase-js';
import * as v from 'valibot';
import { orAbsent } from '../../src/data/base/valueSchemas.ts';
import { SCHOOL_TYPE_IDS } from '../../src/data/model/records.ts';
import { presentSchoolYear } from '../../src/data/years/schoolYears.ts';

const PAGE_SIZE = 1000;

/** A moment in epoch milliseconds. Its year must fit the four digits of YYYY-MM-DD. */
export const Moment = v.pipe(v.number(), v.minValue(0), v.maxValue(253_402_200_000_000));

/** All rows of a query that returns them in pages. */
export async function readPages<Row>(
  read: (from: number, to: number) => PromiseLike<{ data: Row[] | null; error: Error | null }>,
): Promise<Row[]> {
  const rows: Row[] = [];
  while (true) {
    const { data, error } = await read(rows.length, rows.length + PAGE_SIZE - 1);
    if (!data) throw error;
    rows.push(...data);
    if (data.length < PAGE_SIZE) return rows;
  }
}

/** A user's records. Clients write them, so those that do not fit the schema are left out. */
export async function readRecords<Schema extends v.GenericSchema>(
  admin: SupabaseClient,
  userId: string,
  table: string,
  schema: Schema,
): Promise<v.InferOutput<Schema>[]> {
  const rows = await readPages<{ data: unknown }>((from, to) =>
    admin.from(table).select('data').eq('user_id', userId).order('id').range(from, to),
  );
  return fittingRecords(
    rows.map(({ data }) => data),
    schema,
  );
}

export function fittingRecords<Schema extends v.GenericSchema>(
  records: unknown[],
  schema: Schema,
): v.InferOutput<Schema>[] {
  return records.flatMap((data) => {
    const record = v.safeParse(schema, data);
    return record.success ? [record.output] : [];
  });
}

/** The school year marked as active, or the latest one if that is missing or archived. */
export async function readActiveYear(
  admin: SupabaseClient,
  userId: string,
): Promise<YearRecord | undefined> {
  return ownSchoolYear(await readRecords(admin, userId, 'school_years', YearRecord));
}

export function ownSchoolYear(years: YearRecord[]): YearRecord | undefined {
  return presentSchoolYear(years.toSorted((a, b) => b.startDate - a.startDate));
}

export const YearRecord = v.object({
  id: v.string(),
  startDate: Moment,
  endDate: v.nullish(Moment),
  active: v.nullish(v.boolean()),
  archived: v.nullish(v.boolean()),
  oberstufe: v.nullish(v.boolean()),
  schoolType: orAbsent(v.picklist(SCHOOL_TYPE_IDS)),
  gradeLevel: orAbsent(v.number()),
});

export type YearRecord = v.InferOutput<typeof YearRecord>;
