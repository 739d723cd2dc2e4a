import { type BackendClient, openBackend, type TableRow } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import { readyBackend } from './signedInService.ts';

export interface School {
  id: string;
  name: string;
  /** Such as DE-BY. */
  regionSubdivision: string | null;
  city: string | null;
  postalCode: string | null;
  /** False for a pupil's proposal. Others see it after accepting an invite to a class there. */
  approved: boolean;
  isOwnProposal: boolean;
}

const MAX_SCHOOLS = 50;
const MAX_WORDS = 4;

/**
 * The schools of a state, or of all states, whose name or town contains each search word. If there
 * are none, the two longest words are enough, and then the state no longer matters. Sorted by name,
 * proposals first.
 */
export async function fetchSelectableSchools(query = '', state = ''): Promise<School[]> {
  const backend = await readyBackend();
  if (!backend) return [];

  const words = searchWords(query);
  const found = await findSchools(backend, words, state);
  if (found.length > 0 || words.length === 0) return found;
  // Without a match, one of the words may be misspelt or not part of the name.
  const longest = words.toSorted((a, b) => b.length - a.length).slice(0, 2);
  const alike = words.length > 1 ? await findSchools(backend, longest, state) : [];
  // The pupil may have moved.
  return alike.length > 0 || !state ? alike : fetchSelectableSchools(query);
}

/** The search words. Only letters and digits, so that no input can change the filter's syntax. */
export function searchWords(query: string): string[] {
  const words = query.match(/[\p{L}\p{N}]+/gu) ?? [];
  const long = words.filter((word) => word.length > 1);
  return (long.length > 0 ? long : words).slice(0, MAX_WORDS);
}

/** Returns null if there is no such school, or if the request failed. */
export async function fetchSchoolById(id: string): Promise<School | null> {
  const backend = await openBackend();
  const answer = await backend?.from('visible_schools').select().eq('id', id).maybeSingle();
  if (answer?.error) console.warn('fetchSchoolById error:', answer.error.message);
  return answer?.data ? schoolFromRow(answer.data) : null;
}

export async function fetchSchoolMemberCount(schoolId: string): Promise<number> {
  const backend = await readyBackend();
  if (!backend) return 0;

  const { data, error } = await backend.rpc('school_member_count', { p_school_id: schoolId });
  if (error) {
    throw new Error(`Mitgliederzahl konnte nicht geladen werden: ${backendFailureText(error)}`);
  }
  return data ?? 0;
}

/** Postal code and town, as far as they are known. */
export function schoolLocation({ postalCode, city }: School): string {
  return [postalCode, city].filter(Boolean).join(' ');
}

/** The second line of a school in a list. */
export function schoolPlaceText(school: School): string {
  const place = schoolLocation(school);
  if (school.approved) return place;
  return school.isOwnProposal
    ? `${place} · dein Vorschlag, nur für dich sichtbar`
    : `${place} · Vorschlag, noch nicht für alle sichtbar`;
}

async function findSchools(
  backend: BackendClient,
  words: string[],
  state: string,
): Promise<School[]> {
  let search = backend.from('visible_schools').select();
  if (state) search = search.eq('region_subdivision', state);
  for (const word of words) search = search.or(`name.ilike.%${word}%,city.ilike.%${word}%`);

  const { data, error } = await search.order('approved').order('name').limit(MAX_SCHOOLS);
  if (error) throw new Error(`Schulen konnten nicht geladen werden: ${backendFailureText(error)}`);
  return data.map(schoolFromRow);
}

export function schoolFromRow(row: TableRow<'visible_schools'>): School {
  return {
    id: row.id,
    name: row.name,
    regionSubdivision: row.region_subdivision,
    city: row.city,
    postalCode: row.postal_code,
    approved: row.approved,
    isOwnProposal: row.is_own_proposal === true,
  };
}
