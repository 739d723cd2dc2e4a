import { namesPrivateMatter } from '#/data/homework/privateWords.ts';
import { MARK_FILLERS } from '../language/todoWords.ts';
import { HOMEWORK_NAMES, withoutFullStop, wordSet } from '../language/words.ts';
import type { KindWords } from './kindWords.ts';
import { type Numbers, SPOKEN_MARKS } from './lineNumbers.ts';
import { positionsOf, type TokenLine } from './tokenLine.ts';

const SCHOOL_WORDS = wordSet(`
  ${HOMEWORK_NAMES} ha hü ab abs ah wb sb workbook vok vocab ref gfs ns nst üns note noten
  lernen üben lesen vorlesen rechnen berechnen ausrechnen zeichnen abzeichnen malen beschriften
  abschreiben aufschreiben übersetzen auswendig wiederholen zusammenfassen unterstreichen markieren
  analysieren interpretieren recherchieren konjugieren deklinieren verbessern berichtigen
  korrigieren ausfüllen ankreuzen
  text texte satz sätze wörter verben nomen adjektive zeitformen stammformen begriffe definition
  definitionen formel formeln skizze skizzen tabelle versuch experiment mindmap stichpunkte quelle
  quellen statistik bild hörspiel einmaleins
  brüche gleichungen funktionen ableitungen integrale geometrie parabeln zellen genetik evolution
  fotosynthese photosynthese periodensystem atome säuren weltkrieg mittelalter
  zirkel geodreieck lineal taschenrechner atlas duden malkasten wasserfarben turnbeutel turnschuhe`);

/** "Übungsblatt", "Vokabelheft" and "Klimadiagramm" end like homework, material or a topic. */
const SCHOOL_ENDING =
  /(?:aufgaben?|auftrag|uebung(?:en)?|blatt|blaetter|seiten?|kapitel|lektion(?:en)?|vokabeln?|wortschatz|grammatik|lektuere|gedichte?|ballade|fabel|geschichte|aufsatz|eroerterung|interpretation|analyse|fassung|angabe|charakterisierung|beschreibung|uebersetzung|berichtigung|protokolle?|eintrag|steckbriefe?|referate?|plakate?|praesentation|powerpoint|handout|lernzettel|karteikarten|portfolio|projekt|diagramm|themen?|thema|mappe|hefte?|hefter|(?<!tage|koch|spar|foto)buch|buecher|block|sammlung|zeug|sachen)$/;

/** "112", "34/5", "7b" and "2+", but no phone number. */
const NUMBER = /^\d{1,3}[a-h]?(?:[/.,–-]\d{1,3}[a-h]?)*[+-]?$/;

/**
 * Whether a line that names no subject is probably about the running lesson: it has a test or a
 * mark, a page or another number, or a word for homework, material or a topic.
 */
export function looksLikeSchoolwork(
  { tokens, words }: TokenLine,
  { dates, periods, places, times }: Numbers,
  { gradeKind }: KindWords,
): boolean {
  if (namesPrivateMatter(tokens.join(' '))) return false;
  if (gradeKind || places.size > 0) return true;
  const inDates = new Set([...times.positions, ...[...dates, ...periods].flatMap(positionsOf)]);
  return words.some((typed, index) => {
    if (inDates.has(index)) return false;
    const word = withoutFullStop(typed);
    if (SCHOOL_WORDS.has(word) || SCHOOL_ENDING.test(word)) return true;
    // "2 Tabletten" is an amount.
    const next = words[index + 1];
    if (NUMBER.test(word)) return next === undefined || MARK_FILLERS.has(next);
    return SPOKEN_MARKS.includes(word) && /^(?:ne|eine)$/.test(words[index - 1] ?? '');
  });
}
