import { type BackendClient, openBackend } from '#/data/clients/backend.ts';

export interface School {
  id: string;
  name: string;
  /** Such as DE-BY. */
  regionSubdivision: string | null;
  city: string | null;
  postalCode: string | null;
  /** False for the pupil's own proposal, which nobody else sees yet. */
  approved: boolean;
}

interface SchoolRow {
  id: string;
  name: string;
  region_subdivision: string | null;
  city: string | null;
  postal_code: string | null;
  approved: boolean;
}

const SCHOOL_COLUMNS = 'id, name, region_subdivision, city, postal_code, approved';
const MAX_SCHOOLS = 50;
const MAX_WORDS = 4;

/**
 * The schools of a state, or of all, whose name or town holds each word of the query: own proposals
 * first, then by name.
 */
export async function fetchSelectableSchools(query = '', state = ''): Promise<School[]> {
  const backend = await openBackend();
  if (!backend) return [];

  const words = searchWords(query);
  const found = await findSchools(backend, words, state);
  if (found.length > 0 || words.length < 2) return found;
  // One word may be misspelt, or be no part of the name.
  const longest = words.toSorted((a, b) => b.length - a.length).slice(0, 2);
  return findSchools(backend, longest, state);
}

/** What the search looks for: letters and digits alone, so that nothing reaches its syntax. */
export function searchWords(query: string): string[] {
  const words = query.match(/[\p{L}\p{N}]+/gu) ?? [];
  const long = words.filter((word) => word.length > 1);
  return (long.length > 0 ? long : words).slice(0, MAX_WORDS);
}

/** Postal code and town, as far as they are known. */
export function schoolLocation({ postalCode, city }: School): string {
  return [postalCode, city].filter(Boolean).join(' ');
}

async function findSchools(
  backend: BackendClient,
  words: string[],
  state: string,
): Promise<School[]> {
  let search = backend.from('schools').select(SCHOOL_COLUMNS);
  if (state) search = search.eq('region_subdivision', state);
  for (const word of words) search = search.or(`name.ilike.%${word}%,city.ilike.%${word}%`);

  const { data, error } = await search
    .order('name')
    .limit(MAX_SCHOOLS)
    .overrideTypes<SchoolRow[], { merge: false }>();
  if (error) throw new Error(`Schulen konnten nicht geladen werden: ${error.message}`);
  const schools = data.map(schoolFromRow);
  return schools.toSorted((a, b) => Number(a.approved) - Number(b.approved));
}

function schoolFromRow(row: SchoolRow): School {
  return {
    id: row.id,
    name: row.name,
    regionSubdivision: row.region_subdivision,
    city: row.city,
    postalCode: row.postal_code,
    approved: row.approved,
  };
}
