import type { AbsenceKind } from '#/data/model/records.ts';

const BODY_PART =
  '(?:knie|fuss|bein|arm|hand|finger|ruecken|kopf|bauch|hals|zahn|ohr|schulter|knoechel)';
const HOME = '(?:zuhause|zu hause|daheim)';
const LEAVE = '(?:gehen|gegangen|weg|heim|heimgegangen|nach hause|abgeholt|los)';
/** Up to three words between */
const WORDS = String.raw`(?:\w+ ){0,3}`;

/** In a sentence of folded words, these say that the pupil misses lessons. */
const PHRASES = [
  phrase('krank', `(?:mir|war|ist|wurde|wird) ${WORDS}(?:schlecht|uebel|schwindelig|schwindlig)`),
  phrase('krank', `${BODY_PART} (?:tut |ist |war )?(?:weh|gebrochen|verstaucht|verletzt|kaputt)`),
  phrase('krank', `(?:bleibe?|bin|war|geblieben) ${WORDS}${HOME}`),
  phrase('krank', `${HOME} geblieben`),
  phrase('krank', `(?:kann|darf|konnte) ${WORDS}(?:kein|nicht) ${WORDS}sport`),
  phrase('krank', 'erbrochen|gekotzt|kotzen|nasenbluten'),
  phrase('sonstiges', 'nicht (?:da|do|kommen|gekommen|mit ?machen|mit ?gemacht)'),
  phrase('sonstiges', String.raw`konnte (?:\w+ )?nicht$`),
  phrase('sonstiges', '(?:nicht|nett) (?:(?:in (?:der |die |da )?|zur )?schule?|im unterricht)'),
  phrase('sonstiges', String.raw`nicht mit(?= \w+$|$)`),
  phrase('sonstiges', String.raw`komme? ${WORDS}(?:erst|spaete?r?|zu spaet|zur \d)`),
  phrase('sonstiges', String.raw`erst (?:zur|ab der|zum) \w+\.? (?:stunde|std|block)`),
  phrase(
    'sonstiges',
    'zu spaet gekommen|verschlafen|verspaetung|(?:stunden?|std|bus|zug) verpasst',
  ),
  phrase(
    'sonstiges',
    String.raw`(?:frueher|eher|(?:nach|ab) (?:der )?\w+\.?(?: stunde| std)?) ${LEAVE}`,
  ),
  phrase('sonstiges', '(?:heim|nach hause) (?:gegangen|geschickt|gefahren)'),
  phrase('sonstiges', String.raw`bin (?:\S+ ){0,9}weg`),
  phrase('sonstiges', '(?:mo|di|mi|do|fr|[a-z]+tag|mittwoch|woche) weg'),
  phrase('beurlaubt', '(?:schul)?frei (?:bekommen|gekriegt|genommen)'),
];

/**
 * The kind of absence that a sentence tells of, such as "Mir war schlecht" and "komm erst zur 3. Std",
 * and the position of the word with which it begins.
 */
export function absenceOfSentence(
  foldedWords: string[],
): { kind: AbsenceKind; position: number } | null {
  const text = foldedWords.join(' ');
  const [first] = PHRASES.flatMap(({ kind, pattern }) => {
    const found = pattern.exec(text);
    return found ? { kind, position: text.slice(0, found.index).split(' ').length - 1 } : [];
  }).sort((a, b) => a.position - b.position);
  return first ?? null;
}

function phrase(kind: AbsenceKind, source: string) {
  return { kind, pattern: new RegExp(String.raw`\b(?:${source})\b`) };
}
