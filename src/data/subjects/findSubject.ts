import { editDistance } from '../base/editDistance.ts';
import { foldGerman } from '../base/german.ts';
import { type KnownSubject, SUBJECT_CATALOGUE } from './subjectCatalogue.ts';
import {
  isPSeminar,
  isSeminarName,
  isWSeminar,
  normalizeSubjectName,
  subjectNamesMatch,
} from './subjectNames.ts';
import { areTaughtApart, isOrdinaryWord, spokenNamesOf } from './subjectNicknames.ts';

// The one place that decides which subject is meant. There are three questions: a name that
// somebody else or a program wrote, one word that the pupil typed, and a whole sentence.

/** Without a `short`, as in a list of names, the name alone decides. */
export interface NamedSubject {
  name: string;
  short?: string;
}

/** What a typed word says about its subject. */
export interface SubjectWord<Named> {
  subject: Named;
  /**
   * The other half of a compound, folded: "test" for "Physiktest". Empty when the word is just a
   * name of the subject, so that a title can do without it.
   */
  rest: string;
}

/** Shorter words begin too many names. */
const MIN_BEGINNING = 3;

/** In a compound with a shorter name the other half must be about school: "Bioheft", no "Biomüll". */
const MIN_FREE_COMPOUND = 5;

const SCHOOL_NOUN =
  'abfrage|abi|arbeit|aufgabe|aufsatz|blatt|block|buch|buecher|diktat|ex|exe|gk|ha|heft|hue|ka|klausur|kontrolle|kurs|lehr|lk|mappe|note|ordner|plakat|praesi|praesentation|probe|projekt|protokoll|pruefung|quiz|raum|referat|sa|sache|schularbeit|stunde|test|thema|uebung|unterricht|vokabel|vortrag|zeug';
const STARTS_WITH_SCHOOL_NOUN = new RegExp(`^(?:${SCHOOL_NOUN})`);
const IS_ABOUT_SCHOOL = new RegExp(`^(?:${SCHOOL_NOUN})|(?:${SCHOOL_NOUN})(?:e|en|er|n|s)?$`);

/** Endings that make another word of a name: "Deutschland", "Sportverein", "Musiker". */
const OTHER_WORD = /^(?:.$|e?[nrs]$|er(?:in|innen|n|s)$|ler|lich|land|schule|verein)/;

/**
 * The subject that a name from elsewhere means: a friend's, a course's, or one that the AI read.
 * "Mathe" is "Mathematik", and any W-Seminar stands for a W-Seminar. Typos are not forgiven.
 */
export function findSubjectByName<Named extends NamedSubject>(
  name: string | null | undefined,
  subjects: readonly Named[],
): Named | null {
  const wanted = normalizeSubjectName(name ?? '');
  if (!wanted) return null;
  return (
    subjects.find((subject) => normalizeSubjectName(subject.name) === wanted) ??
    findSeminar(wanted, subjects) ??
    findSubjectByShort(wanted, subjects) ??
    subjects.find((subject) => isSameSubject(subject.name, wanted)) ??
    null
  );
}

/** The catalogue's subject for a name. Its shorts don't count: "IT" is not Italienisch. */
export function findKnownSubject(
  name: string,
  catalogue: readonly KnownSubject[] = SUBJECT_CATALOGUE,
): KnownSubject | null {
  const wanted = normalizeSubjectName(name);
  return (
    catalogue.find((known) => normalizeSubjectName(known.name) === wanted) ??
    findSeminar(wanted, catalogue) ??
    catalogue.find((known) => subjectNamesMatch(known.name, wanted)) ??
    null
  );
}

/**
 * The subject that a typed word names: by its short, its name or the beginning of it, a nickname
 * such as "Reli", as half of a compound such as "Mathebuch", or despite a typo.
 */
export function findSubjectByWord<Named extends NamedSubject>(
  typed: string,
  subjects: readonly Named[],
): SubjectWord<Named> | null {
  const byShort = findSubjectByShort(typed, subjects);
  if (byShort) return { subject: byShort, rest: '' };

  const word = spokenWord(typed);
  if (!/[a-z]/.test(word)) return null;
  const named = subjectCalled(word, subjects) ?? subjectBeginningWith(word, subjects);
  if (named) return { subject: named, rest: '' };
  const compound = subjectInCompound(word, subjects);
  if (compound) return compound;
  const misspelt = subjectDespiteTypo(word, subjects);
  return misspelt && { subject: misspelt, rest: '' };
}

/** The subject whose short is exactly the typed word. */
export function findSubjectByShort<Named extends NamedSubject>(
  typed: string,
  subjects: readonly Named[],
): Named | null {
  const word = wordKey(typed);
  if (!/[a-z]/.test(word)) return null;
  return subjects.find(({ short }) => short && wordKey(short) === word) ?? null;
}

/**
 * The subject that a sentence is about: the one named first, and of names that begin at the same
 * word the longest. Beginnings and compounds count only when no subject is named in full.
 */
export function findSubjectInText<Named extends NamedSubject>(
  text: string,
  subjects: readonly Named[],
): Named | null {
  const tokens = text.split(/[\s/:–—]+/).filter((token) => wordKey(token) !== '');
  const words = tokens.map(spokenWord);
  for (const [index, word] of words.entries()) {
    const following = `${words.slice(index).join(' ')} `;
    const inFull = subjects.filter(({ name }) =>
      following.startsWith(`${spokenNamesOf(name).plain} `),
    );
    const [longest] = inFull.sort((a, b) => b.name.length - a.name.length);
    // One letter is a subject only where it opens the line: "M S. 42". "In" is none anywhere.
    const isShort = word.length > 2 || (word.length === 2 && !isOrdinaryWord(word));
    const short = isShort ? word : index === 0 && word.length === 1 && tokens[0];
    const named =
      longest ??
      (short ? findSubjectByShort(short, subjects) : null) ??
      (word.length >= MIN_BEGINNING ? subjectCalled(word, subjects) : null);
    if (named) return named;
  }
  for (const word of words) {
    const found =
      subjectBeginningWith(word, subjects) ?? subjectInCompound(word, subjects)?.subject;
    if (found) return found;
  }
  return null;
}

function isSameSubject(a: string, b: string): boolean {
  if (areTaughtApart(a, b)) return false;
  const [first, second] = [spokenNamesOf(a), spokenNamesOf(b)];
  return (
    subjectNamesMatch(a, b) ||
    first.words.includes(second.plain) ||
    second.words.includes(first.plain)
  );
}

/** One whose kind nobody names is a W-Seminar, as in `courseSubjectName`. */
function findSeminar<Named extends NamedSubject>(name: string, subjects: readonly Named[]) {
  if (!isSeminarName(name)) return null;
  const isKind = !isWSeminar(name) && isPSeminar(name) ? isPSeminar : isWSeminar;
  return subjects.find((subject) => isKind(subject.name)) ?? null;
}

function subjectCalled<Named extends NamedSubject>(word: string, subjects: readonly Named[]) {
  return (
    subjects.find(({ name }) => spokenNamesOf(name).plain === word) ??
    withShortestName(subjects.filter(({ name }) => spokenNamesOf(name).words.includes(word)))
  );
}

function subjectBeginningWith<Named extends NamedSubject>(
  word: string,
  subjects: readonly Named[],
) {
  if (word.length < MIN_BEGINNING || isOrdinaryWord(word)) return null;
  return withShortestName(
    subjects.filter(({ name }) => spokenNamesOf(name).plain.startsWith(word)),
  );
}

/** The longest name that the word begins with decides: a "Mathematiker" is no "Mathe". */
function subjectInCompound<Named extends NamedSubject>(
  word: string,
  subjects: readonly Named[],
): SubjectWord<Named> | null {
  if (isOrdinaryWord(word)) return null;
  let longest: { subject: Named; part: string } | null = null;
  for (const subject of subjects) {
    for (const part of spokenNamesOf(subject.name).words) {
      if (part.length < (longest ? longest.part.length + 1 : MIN_BEGINNING)) continue;
      if (word.startsWith(part)) longest = { subject, part };
    }
  }
  const rest = longest && otherHalf(longest.part, word.slice(longest.part.length));
  return longest && rest !== null ? { subject: longest.subject, rest } : null;
}

/** What a compound says after the subject, or null when both halves make a word of their own. */
function otherHalf(name: string, ending: string): string | null {
  // "Englische Vokabeln"
  if (name.endsWith('isch') && /^e[ns]?$/.test(ending)) return '';
  const joined = ending.replace(/^-/, '');
  // "Religionsheft" has a linking "s", "Mathesachen" has none.
  const isLinked =
    !STARTS_WITH_SCHOOL_NOUN.test(joined) &&
    joined.startsWith('s') &&
    STARTS_WITH_SCHOOL_NOUN.test(joined.slice(1));
  const rest = isLinked ? joined.slice(1) : joined;
  const isCompound =
    name.length >= MIN_FREE_COMPOUND ? !OTHER_WORD.test(rest) : IS_ABOUT_SCHOOL.test(rest);
  return isCompound ? rest : null;
}

function subjectDespiteTypo<Named extends NamedSubject>(word: string, subjects: readonly Named[]) {
  let limit = typoLimit(word.length);
  if (limit === 0 || isOrdinaryWord(word)) return null;

  let closest: Named | null = null;
  for (const subject of subjects) {
    const { plain, words } = spokenNamesOf(subject.name);
    for (const name of [plain, ...words]) {
      // Spares most of the comparisons, which run on every keystroke.
      if (limit < 0 || Math.abs(name.length - word.length) > limit) continue;
      if (word.startsWith(name)) continue;
      const distance = editDistance(name, word);
      if (distance > limit) continue;
      closest = subject;
      limit = distance - 1;
    }
  }
  // "Geologie" is no misspelt "Biologie".
  const isOther = closest && SUBJECT_CATALOGUE.some(({ name }) => foldGerman(name) === word);
  return isOther ? null : closest;
}

function typoLimit(length: number): number {
  if (length <= 4) return 0;
  return length <= 7 ? 1 : 2;
}

/** Of equal ones the first. */
function withShortestName<Named extends NamedSubject>(subjects: readonly Named[]): Named | null {
  const [first = null, ...others] = subjects;
  return others.reduce(
    (shortest, subject) =>
      shortest && subject.name.length >= shortest.name.length ? shortest : subject,
    first,
  );
}

/** Dots and signs stay: "C+" is a short, and "S." no "S". */
function wordKey(text: string): string {
  return foldGerman(text.trim()).replace(/[,;:!?"'„“()]/g, '');
}

/** "Phys." is the beginning of a name, and a "W-Sem" is called "wsem". */
function spokenWord(typed: string): string {
  return wordKey(typed)
    .replace(/[.-]+$/, '')
    .replace(/^([wp])-(?=sem)/, '$1');
}
