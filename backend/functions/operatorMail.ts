import type { FunctionContext } from './context.ts';

/** More would make the address of the request too long. */
const IDS_IN_QUERY = 100;

interface NewSchool {
  id: string;
  name: string;
  city: string | null;
  postal_code: string | null;
  region_subdivision: string | null;
}

/**
 * Mails the operator how many reports there are since the last mail, and the schools that have no
 * coordinates yet, each one once.
 */
export async function mailOperator(
  { admin, operatorEmail, send }: Pick<FunctionContext, 'admin' | 'operatorEmail' | 'send'>,
  reportsSince: string,
): Promise<void> {
  if (!operatorEmail) return;
  const { count } = await admin
    .from('reports')
    .select('id', { count: 'exact', head: true })
    .gt('created_at', reportsSince)
    .throwOnError();
  const { data: schools } = await admin
    .from('schools')
    .select('id,name,city,postal_code,region_subdivision')
    .eq('reported', false)
    .or('latitude.is.null,longitude.is.null')
    .order('name')
    .throwOnError();
  if (!count && schools.length === 0) return;

  const parts = [
    { news: countOf(count ?? 0, 'report'), text: 'OPERATING.md says how to read the reports.' },
    { news: countOf(schools.length, 'school'), text: schoolsText(schools) },
  ].filter(({ news }) => news !== null);
  await send({
    kind: 'mail',
    to: operatorEmail,
    subject: `pultino: ${parts.map(({ news }) => news).join(' and ')} to check`,
    text: parts.map(({ text }) => text).join('\n\n'),
  });
  const ids = schools.map(({ id }) => id);
  for (let first = 0; first < ids.length; first += IDS_IN_QUERY) {
    await admin
      .from('schools')
      .update({ reported: true })
      .in('id', ids.slice(first, first + IDS_IN_QUERY))
      .throwOnError();
  }
}

function countOf(count: number, noun: string): string | null {
  return count > 0 ? `${count} new ${noun}${count === 1 ? '' : 's'}` : null;
}

function schoolsText(schools: NewSchool[]): string {
  return `Until a school has its coordinates, only friends let each other into its classes. OPERATING.md says how to check it.

${schools.map(lineOf).join('\n')}`;
}

/** Pupils have typed these texts, perhaps with line breaks. */
function lineOf({ id, name, city, postal_code, region_subdivision }: NewSchool): string {
  const place = [postal_code, city, region_subdivision].filter(Boolean).join(' ');
  return `${id}  ${name}, ${place}`.replace(/\s*\n\s*/g, ' ');
}
