import { editDistance } from '#/data/base/editDistance.ts';
import { splitWords } from './words.ts';

/** The words on which the meaning of a line turns, folded. */
const WORDS = splitWords(`
  muss muessen soll sollen wir ich ist sind mit zum zur fuer nicht noch habe haben bekommen gekriegt
  geschrieben zurueck zurueckbekommen wann welche welcher wieviel warum
  heute morgen uebermorgen gestern vorgestern montag dienstag mittwoch donnerstag freitag samstag
  sonntag woche wochen wochenende ferien naechste naechsten naechster naechstes uebernaechste
  uebernaechsten letzte letzten januar februar maerz april juni juli august september oktober
  november dezember
  stunde unterricht seite seiten nummer aufgabe aufgaben hausaufgabe hausaufgaben arbeitsblatt blatt
  heft hefter vokabel vokabeln lernen lesen schreiben rechnen ueben zeichnen abgeben mitbringen
  mitnehmen unterschreiben unterschrift ausfuellen fertig wiederholen verbessern verbesserung
  berichtigung
  klausur schulaufgabe klassenarbeit schularbeit referat praesentation vortrag diktat pruefung abfrage
  leistungskontrolle vokabeltest muendlich punkte
  krank gefehlt fehle arzt zahnarzt kieferorthopaede orthopaede entschuldigung attest erkaeltet
  schlecht verletzt
  geburtstag training geschenk`);

/** Right words that differ from one above in a letter. */
const OTHER_WORDS = splitWords(`
  abfragen abgehen abheben angeben anfrage anfragen aufgeben aufhaben auffuellen ausgabe ausgaben
  berechtigung besichtigung faelle felle gefaellt gefuehlt gestein gestirn mied rechner rechten saite
  saiten scheiben schlacht schlicht schlucht schreien schreiber schreiner vernetzt versetzt vertrag
  vertick zeichen zeichner`);

const SOUNDS: [written: RegExp, spoken: string][] = [
  [/ph|v/g, 'f'],
  [/th|dt/g, 't'],
  [/ck/g, 'k'],
  [/tz/g, 'z'],
  [/ai|ay|ey/g, 'ei'],
  [/aeu|oi/g, 'eu'],
  [/ae/g, 'e'],
  [/ie/g, 'i'],
  [/(?<=[aeiou])h(?![aeiou])/g, ''],
  [/(.)\1+/g, '$1'],
  [/d$/g, 't'],
  [/g$/g, 'k'],
];

/** Dialect and chat spellings that sound different. */
const OTHER_SPELLINGS: [written: string, meant: string][] = [
  ['ned', 'nicht'],
  ['net', 'nicht'],
  ['nit', 'nicht'],
  ['nid', 'nicht'],
  ['nich', 'nicht'],
  ['nix', 'nichts'],
  ['heit', 'heute'],
  ['is', 'ist'],
];

/** Below this length, a wrong letter often makes another word. */
const MIN_LENGTH_FOR_TYPO = 7;

const wordBySound = new Map(WORDS.toReversed().map((word) => [soundOf(word), word]));
const known = new Map([
  ...[...WORDS, ...OTHER_WORDS].map((word) => [word, word] as const),
  ...OTHER_SPELLINGS,
]);

/**
 * The word that a misspelt one stands for: "muss" for "mus", "nächste" for "nechste", "Referat" for
 * "Refarat". Expects a folded word, and returns it if it stands for no other.
 */
export function meantWord(word: string): string {
  const found = known.get(word);
  if (found) return found;
  const meant = word.length < 3 ? word : (wordBySound.get(soundOf(word)) ?? withoutTypo(word));
  known.set(word, meant);
  return meant;
}

function withoutTypo(word: string): string {
  if (word.length < MIN_LENGTH_FOR_TYPO || !/^[a-z]+$/.test(word)) return word;
  const meant = WORDS.filter(
    (other) =>
      other.length >= MIN_LENGTH_FOR_TYPO &&
      other[0] === word[0] &&
      Math.abs(other.length - word.length) < 2 &&
      editDistance(other, word) === 1,
  );
  return meant.length === 1 ? meant[0] : word;
}

function soundOf(word: string): string {
  return SOUNDS.reduce((sound, [written, spoken]) => sound.replace(written, spoken), word);
}
