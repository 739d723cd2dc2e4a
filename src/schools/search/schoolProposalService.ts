import { openBackend } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { fetchFeatureFlags } from '#/data/services/featureFlagService.ts';
import { type School, schoolFromRow } from '#/data/services/schoolService.ts';
import { requireSignedIn } from '#/data/services/signedInService.ts';
import { BLOCKED_NAME_MESSAGE, containsBlockedWord } from '#/data/social/wordFilter.ts';

export interface SchoolProposal {
  name: string;
  /** One of `SCHOOL_REGIONS`, such as DE-BY. */
  regionSubdivision: string;
  city: string;
  postalCode: string;
}

export interface SchoolProposalResult {
  id: string;
  approved: boolean;
  /** What to tell the pupil. */
  note: string;
}

/** Words that say what kind of school it is, not which one. */
const SCHOOL_NAME_STOP_WORDS =
  `schule schulen gymnasium gymnasien realschule mittelschule hauptschule
  gesamtschule oberschule grundschule werkrealschule gemeinschaftsschule stadtteilschule
  sekundarschule regelschule förderschule schulzentrum staatliche staatliches städtische städtisches
  private privates evangelische evangelisches katholische katholisches berufliche berufliches
  integrierte kooperative`.split(/\s+/);

const MIN_NAME_LENGTH = 5;
const MIN_KEYWORD_LENGTH = 5;
const MAX_CANDIDATES = 20;
const MAX_SIMILAR = 4;

/** Adds a school that its proposer can use at once, and everybody else after a check. */
export async function proposeSchool(proposal: SchoolProposal): Promise<SchoolProposalResult> {
  const [name, city] = [proposal.name.trim(), proposal.city.trim()];
  if (!name) throw new Error('Bitte einen Namen angeben.');
  if (name.length < MIN_NAME_LENGTH) throw new Error('Der Name ist zu kurz für eine Schule.');
  if (!city) throw new Error('Bitte den Ort der Schule angeben.');
  if (!proposal.regionSubdivision) throw new Error('Bitte das Bundesland wählen.');
  const isGerman = proposal.regionSubdivision.startsWith('DE');
  if (!(isGerman ? /^\d{5}$/ : /^\d{4}$/).test(proposal.postalCode.trim())) {
    throw new Error(`Bitte eine ${isGerman ? 'fünf' : 'vier'}stellige Postleitzahl angeben.`);
  }
  const { backend } = await requireSignedIn();
  if (!(await fetchFeatureFlags()).schoolSuggestions) {
    throw new Error('Das Vorschlagen neuer Schulen ist gerade vorübergehend deaktiviert.');
  }
  if (containsBlockedWord(name)) throw new Error(BLOCKED_NAME_MESSAGE);

  const { data: id, error } = await backend.rpc('propose_school', {
    p_name: name,
    p_region_subdivision: proposal.regionSubdivision,
    p_city: city,
    p_postal_code: proposal.postalCode.trim(),
  });
  if (error) {
    throw new Error(`Schule konnte nicht eingetragen werden: ${backendFailureText(error)}`);
  }

  const check = await backend.functions.invoke('verify-school', { body: { schoolId: id } });
  const approved = check.data?.approved === true;
  const note = approved
    ? 'Schule bestätigt – sie ist ab sofort für alle da.'
    : 'Eingetragen. Du kannst sie sofort benutzen – für andere wird sie nach einer kurzen Prüfung sichtbar.';
  return { id, approved, note };
}

/** Schools of the same town that the proposal may mean, best first; none if the request failed. */
export async function findSimilarSchools(name: string, city: string): Promise<School[]> {
  const keywords = schoolKeywords(name, city);
  const backend = keywords.length > 0 && city.trim() ? await openBackend() : null;
  if (!backend) return [];

  const { data, error } = await backend
    .from('visible_schools')
    .select()
    // The backend converts * to %, so * is escaped like the other wildcards.
    .ilike('city', city.trim().replace(/[%_*\\]/g, '\\$&'))
    .or(keywords.map((word) => `name.ilike.%${word}%`).join(','))
    .limit(MAX_CANDIDATES);
  if (error) console.warn('findSimilarSchools error:', error.message);

  const score = (school: School) =>
    schoolKeywords(school.name, school.city ?? '').filter((word) => keywords.includes(word)).length;
  return (data ?? [])
    .map(schoolFromRow)
    .sort((a, b) => score(b) - score(a))
    .slice(0, MAX_SIMILAR);
}

function schoolKeywords(name: string, city: string): string[] {
  const wordsOf = (text: string) => text.toLowerCase().split(/[^\p{L}\p{N}]+/u);
  const ignored = new Set([...SCHOOL_NAME_STOP_WORDS, ...wordsOf(city)]);
  return wordsOf(name).filter((word) => word.length >= MIN_KEYWORD_LENGTH && !ignored.has(word));
}
