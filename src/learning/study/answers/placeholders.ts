/** How vocabulary lists abbreviate an object, and the words that it stands for. */
const PLACEHOLDERS: [abbreviation: string, words: string][] = [
  ['jm?dn', 'jemanden'],
  ['jm?dm', 'jemandem'],
  ['jm?ds', 'jemandes'],
  ['jm?d', 'jemand'],
  ['etw', 'etwas'],
  [String.raw`sb|smb|s\.o`, 'somebody'],
  [String.raw`sth|smth|s\.th`, 'something'],
  ['qq?n', "quelqu'un"],
  ['qqch|qq?c', 'quelque chose'],
  ['algn?', 'alguien'],
];

// "etwas" and "something" are missing: in "etwas Neues", they are more than a placeholder.
const PERSONS = "jemande[mns]|somebody|someone|quelqu'un|alguien";
const PLACEHOLDER = wholeWord([...PLACEHOLDERS.map(([short]) => short), PERSONS].join('|'));

const GERMAN_PREPOSITIONS = 'an|auf|aus|bei|durch|für|gegen|in|mit|nach|über|um|unter|von|vor|zu';

/**
 * A placeholder with its preposition, as in "mit jdm. sprechen". In English, only a second object
 * has one ("to remind sb. of sth."): in "to look after sb.", it belongs to the verb.
 */
const OBJECT = new RegExp(
  String.raw`(?<!\p{L})(?:(?:${GERMAN_PREPOSITIONS}) (?=j|etw)|à (?=q)|a (?=alg)|(?<=${PLACEHOLDER} )(?:about|for|from|of|on|to|with|de) )?${PLACEHOLDER}(?:'s)?`,
  'giu',
);

const CHOICE = new RegExp(`(${PLACEHOLDER}) ?/ ?(${PLACEHOLDER})`, 'giu');

/** Many lists have it for every case, as in "jmd. besuchen". */
const JEMAND = new RegExp(wholeWord('jm?d'), 'iu');

const SOMEBODY = new RegExp(wholeWord('sb|smb|somebody'), 'iu');

/** The abbreviations as patterns, each with its words. */
export const SPELLED_OUT = PLACEHOLDERS.map(([short, words]): [RegExp, string] => [
  new RegExp(wholeWord(short), 'giu'),
  words,
]);

/** Returns "to visit" for "to visit sb.". */
export function withoutObjects(text: string): string {
  return text.replace(OBJECT, '');
}

/** Further spellings: without one or all of the objects, and with other words for "jmd." and "sb.". */
export function objectSpellings(text: string): string[] {
  const objects = text.match(OBJECT);
  if (!objects) return [];
  return [
    withoutObjects(text),
    ...objects.map((object) => text.replace(object, '')),
    ...['jemanden', 'jemandem'].map((person) => text.replace(JEMAND, person)),
    text.replace(SOMEBODY, 'someone'),
    text.replace('someone', 'somebody'),
  ];
}

/** Returns "jdn. vergessen" and "etw. vergessen" for "jdn./etw. vergessen". */
export function splitObjectChoice(text: string): string[] {
  return [...new Set(['$1', '$2'].map((object) => text.replace(CHOICE, object)))];
}

function wholeWord(pattern: string): string {
  return String.raw`(?<!\p{L})(?:${pattern})(?!\p{L})\.?`;
}
