import type { AbsenceKind } from '#/data/model/records.ts';

const BODY_PART =
  '(?:knie|fuss|bein|arm|hand|finger|ruecken|kopf|bauch|hals|zahn|ohr|schulter|knoechel)';
const LEAVE = '(?:gehen|gegangen|weg|heim|nach hause|abgeholt|los)';

/** In a sentence of folded words, these say that the pupil misses lessons. */
const PHRASES: [kind: AbsenceKind, phrase: RegExp][] = [
  [
    'krank',
    /\b(?:mir|war|ist|wurde|wird) (?:\w+ ){0,3}(?:schlecht|uebel|schwindelig|schwindlig)\b/,
  ],
  [
    'krank',
    new RegExp(
      `\\b${BODY_PART} (?:tut |ist |war )?(?:weh|gebrochen|verstaucht|verletzt|kaputt)\\b`,
    ),
  ],
  [
    'krank',
    /\b(?:bleibe?|bin|war|geblieben) (?:\w+ )?(?:zuhause|zu hause|daheim)\b|\b(?:zuhause|zu hause|daheim) geblieben\b/,
  ],
  ['krank', /\b(?:kann|darf|konnte) (?:\w+ )?(?:kein|nicht) (?:\w+ )?sport\b/],
  ['krank', /\b(?:erbrochen|gekotzt|kotzen)\b/],
  [
    'sonstiges',
    /\bnicht (?:da|kommen|gekommen|mit ?machen|mit ?gemacht|(?:in (?:der |die )?|zur )?schule)\b/,
  ],
  ['sonstiges', /\bnicht mit$|\bnicht mit(?= \w+$)/],
  [
    'sonstiges',
    /\bkomme? (?:\w+ ){0,2}(?:erst|spaeter|zu spaet|zur \d)\b|\berst (?:zur|ab der|zum) \w+\.? (?:stunde|std|block)\b/,
  ],
  ['sonstiges', /\b(?:zu spaet gekommen|verschlafen|verspaetung)\b/],
  [
    'sonstiges',
    new RegExp(
      `\\b(?:frueher|eher|nach der \\w+\\.?(?: stunde| std)?) ${LEAVE}\\b|\\b(?:heim|nach hause) (?:gegangen|geschickt|gefahren)\\b`,
    ),
  ],
  ['beurlaubt', /\bfrei (?:bekommen|gekriegt|genommen)\b/],
];

/**
 * The kind of absence that a sentence tells of, such as "Mir war schlecht" and "komm erst zur 3. Std",
 * and the position of the word with which it begins.
 */
export function absenceOfSentence(
  foldedWords: string[],
): { kind: AbsenceKind; position: number } | null {
  const text = foldedWords.join(' ');
  const [first] = PHRASES.flatMap(([kind, phrase]) => {
    const found = phrase.exec(text);
    return found ? { kind, position: text.slice(0, found.index).split(' ').length - 1 } : [];
  }).sort((a, b) => a.position - b.position);
  return first ?? null;
}
