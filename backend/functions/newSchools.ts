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

/** Mails the operator the schools that have no coordinates yet, each one once. */
export async function reportNewSchools({
  admin,
  operatorEmail,
  send,
}: Pick<FunctionContext, 'admin' | 'operatorEmail' | 'send'>): Promise<void> {
  if (!operatorEmail) return;
  const { data: schools } = await admin
    .from('schools')
    .select('id,name,city,postal_code,region_subdivision')
    .eq('reported', false)
    .or('latitude.is.null,longitude.is.null')
    .order('name')
    .throwOnError();
  if (schools.length === 0) return;

  await send({
    kind: 'mail',
    to: operatorEmail,
    subject: `pultino: ${schools.length} new ${schools.length === 1 ? 'school' : 'schools'} to check`,
    text: `Until a school has its coordinates, only friends let each other into its classes. OPERATING.md says how to check it.

${schools.map(lineOf).join('\n')}`,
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

/** Pupils have typed these texts, perhaps with line breaks. */
function lineOf({ id, name, city, postal_code, region_subdivision }: NewSchool): string {
  const place = [postal_code, city, region_subdivision].filter(Boolean).join(' ');
  return `${id}  ${name}, ${place}`.replace(/\s*\n\s*/g, ' ');
}
