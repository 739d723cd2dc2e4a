import { foldGerman, withCapital } from '#/data/base/german.ts';
import type { Subject } from '#/data/model/records.ts';
import { findSubjectByWord, findSubjectInText } from '#/data/subjects/findSubject.ts';
import { ASSISTANT_MONTH_WORDS } from '../language/dateWords.ts';
import { splitWords, wordSet } from '../language/words.ts';
import { dayKeyPlus } from './answerDays.ts';
import { matchSubjectToLearn, searchWords, subjectNames } from './matching.ts';
import { ASSISTANT_PAGES } from './pages.ts';
import { startingWords, wholeText, wholeWords } from './patterns.ts';
import { type AssistantQuery, queryOf } from './query.ts';

interface Message {
  typed: string;
  /** Trimmed, and without full stops and exclamation marks at its end. */
  folded: string;
  subjects: Subject[];
  /** The name of the subject that the message names, if any. */
  named: string[];
  now: Date;
}

type Rule = (message: Message) => AssistantQuery | null;

/** The past, ranges of days, several requests and changes: the rules would get them wrong. */
const NEEDS_UNDERSTANDING = wholeWords(
  [
    '(?:letzte|vergangene|diese)[nrsm]?|hatte|hattest|war|waren|woche|wochenende|uebermorgen',
    'montag|dienstag|mittwoch|donnerstag|freitag|samstag|sonntag|bis|ab|seit|vom|am|im|und',
    ...ASSISTANT_MONTH_WORDS,
    String.raw`(?:loesch|streich|entfern|verschieb|schieb|trag|aender|notier|vormerk)\w*|eintragen`,
  ].join('|'),
);

const UNDO = wholeText(
  '(?:bitte )?(?:mache? (?:das|es) (?:bitte )?rueckgaengig|rueckgaengig(?: machen)?|undo|nimm (?:das|es) (?:bitte )?zurueck)',
);
const HELP = startingWords(
  'hilfe|help|was (?:kannst|machst) du|was kann ich (?:dich )?fragen|wie funktionierst du|(?:wer|was) bist du',
);
const NEW_DECK = wholeText(
  [
    String.raw`(?:bitte )?(?:erstell|leg|mach|bau)\w* (?:mir )?(?:bitte )?(?:ein\w* )?(?:neue[sn]? )?`,
    String.raw`(?:(?:karteikarten|lernkarten|vokabel)[\s-]*)?`,
    '(?:sets?|kasten|stapel|lernset|karteikarten|lernkarten) ',
    '(?:fuer|zu|zum thema|ueber|namens|mit) (.+?)(?: an)?',
  ].join(''),
);

/** They also occur in "Notenübersicht", "ein Set über Zellen" or "Skizze". */
const AMBIGUOUS_PAGE_NAMES = new Map([
  ['ueber', wholeWords('ueber(?! (?!pultino|die app|einstellungen))')],
  ['ki', wholeWords('ki')],
]);

const TEST_WORDS = 'tests?|pruefung|pruefungen|klausur|klausuren';
const TEST_COUNT = wholeWords(
  String.raw`(\d{1,2}|eine?|zwei|drei|vier|fuenf) (?:naechste[nr]? )?(?:${TEST_WORDS})`,
);
const COUNT_WORDS: Record<string, number> = {
  ein: 1,
  eine: 1,
  zwei: 2,
  drei: 3,
  vier: 4,
  fuenf: 5,
};

/** They belong to a question for tasks, and would be looked for in the titles. */
const TASK_QUESTION_FILLERS = wordSet(`
  offen offener hab hast haben gibt gibts machen mache tun erledigt erledigter erledigen gemacht
  fertig steht stehen anstehen anstehende anstehenden faellig uebrig muessen soll sollte werden
  nicht schon bereits mal alles denn eigentlich gerade jetzt aktuell aktuelle aktuellen auf mich
  meiner wir uns kannst zeigen auflisten`);

/** The first that gives a query wins. */
const RULES: Rule[] = [
  homework,
  ({ folded }) => (UNDO.test(folded) ? queryOf('undo') : null),
  ({ folded }) => (HELP.test(folded) ? queryOf('help') : null),
  learn,
  openPage,
  holidays,
  grades,
  newDeck,
  decks,
  study,
  absences,
  subjectFacts,
  day,
  tests,
  tasks,
];

/** Understands the most common questions and orders without AI; null for all others. */
export function parseAssistantQuestion(
  typed: string,
  subjects: Subject[],
  now: Date,
): AssistantQuery | null {
  const folded = withoutEndMarks(foldGerman(typed));
  if (NEEDS_UNDERSTANDING.test(folded)) return null;

  const named = subjectNames(findSubjectInText(typed, subjects));
  for (const rule of RULES) {
    const query = rule({ typed, folded, subjects, named, now });
    if (query) return query;
  }
  return null;
}

function homework({ folded, named }: Message) {
  if (!has(folded, 'was|welche|zeige?')) return null;
  const isAsked = has(folded, 'hausaufgaben?') || /[a-z\s]auf\s*[?!.]*$/.test(folded);
  return isAsked ? queryOf('homework', { subjects: named }) : null;
}

function learn({ typed, folded, subjects }: Message) {
  if (!begins(folded, '(?:bitte )?(?:starte?|beginne?)') || !/lern|fokus/.test(folded)) return null;
  return queryOf('learn', { subjects: subjectNames(matchSubjectToLearn(typed, subjects)) });
}

function openPage({ folded }: Message) {
  if (!begins(folded, '(?:bitte )?(?:oeffne|geh zu|zeig mir die seite)')) return null;
  // A section wins, because its name often comes with the word "Einstellungen".
  const [page] = ASSISTANT_PAGES.map(({ id, label }) => {
    const [pageName, sectionName] = label.split(' · ');
    return { id, isSection: sectionName !== undefined, word: foldGerman(sectionName ?? pageName) };
  })
    .filter(({ word }) => namesPage(folded, word))
    .sort((a, b) => Number(b.isSection) - Number(a.isSection) || b.word.length - a.word.length);
  return page ? queryOf('open', { page: page.id }) : null;
}

function namesPage(folded: string, name: string): boolean {
  const exactly = AMBIGUOUS_PAGE_NAMES.get(name);
  if (exactly) return exactly.test(folded);
  return folded.includes(name.length > 5 ? name.slice(0, -1) : name);
}

function holidays({ typed, folded }: Message) {
  const isAsked = /ferien\b/.test(folded) && /^(?:wann|welche|wie\s+lange|sind|zeig)/.test(folded);
  return isAsked ? queryOf('holidays', { search: typed }) : null;
}

function grades({ folded, named }: Message) {
  if (/berechn|funktionier|wie\s+(?:werden|wird|zaehlt|rechn)/.test(folded)) return null;
  const asksForAverage = has(folded, '(?:durch|gesamt|noten)?schnitt');
  const asksForGrades =
    has(folded, 'noten') &&
    has(folded, String.raw`welche|meine|wie sind|zeig\w*`) &&
    !/eintrag|einzutragen|anlegen/.test(folded);
  return asksForAverage || asksForGrades ? queryOf('grades', { subjects: named }) : null;
}

function newDeck({ typed, folded, subjects }: Message) {
  const topic = NEW_DECK.exec(folded)?.[1];
  if (!topic) return null;

  const subject = findSubjectInText(topic, subjects);
  const words = splitWords(withoutEndMarks(typed).replace(/\s+an$/i, ''))
    .slice(-splitWords(topic).length)
    .filter((word) => !subject || findSubjectByWord(word, [subject])?.rest !== '');
  const name = withoutEndMarks(words.join(' ')) || subject?.name;
  if (!name) return null;
  return queryOf('create_deck', { subjects: subjectNames(subject), title: withCapital(name) });
}

function decks({ folded, named }: Message) {
  const isAsked =
    has(folded, 'karteikarten|lernsets?|karteikasten') &&
    has(folded, String.raw`welche|meine|wie viele|faellig|zeig\w*`) &&
    !/erstell|anleg|neu|\bleg\b/.test(folded);
  return isAsked ? queryOf('decks', { subjects: named }) : null;
}

function study({ folded }: Message) {
  const asksHowLong = has(folded, 'gelernt') && has(folded, 'wie lange|wie viel');
  return asksHowLong || has(folded, 'streak|lernzeit') ? queryOf('study') : null;
}

function absences({ folded }: Message) {
  return has(folded, 'gefehlt|fehlzeiten|fehltage|fehlstunden') ? queryOf('absences') : null;
}

function subjectFacts({ folded, named }: Message) {
  const isAsked =
    begins(folded, 'wer|wo|welche[rsmn]?|in welchem|wann') &&
    /lehrer|lehrkraft|unterrichtet|naechste\s+mal|\b(?:raum|wieder)\b/.test(folded);
  return isAsked && named.length > 0 ? queryOf('subject', { subjects: named }) : null;
}

function day({ folded, now }: Message) {
  const word = wholeWords('heute|morgen').exec(folded)?.[0];
  const isAsked =
    has(folded, 'stunden|unterricht|faecher') ||
    begins(folded, 'was (?:habe?|hast) (?:ich|du)|was steht .+ an|wie sieht');
  if (!word || !isAsked) return null;
  return queryOf('day', { from: dayKeyPlus(now, word === 'heute' ? 0 : 1) });
}

function tests({ folded, named }: Message) {
  const isAsked =
    has(folded, TEST_WORDS) &&
    has(folded, 'welche|zeige?|liste|naechste[nr]?|kommen|anstehende[nr]?');
  if (!isAsked) return null;
  const count = TEST_COUNT.exec(folded)?.[1] ?? '0';
  return queryOf('tests', { subjects: named, limit: COUNT_WORDS[count] ?? Number(count) });
}

function tasks({ typed, folded }: Message) {
  if (!/zeig|liste|welche|was|alle/.test(folded) || !has(folded, 'aufgaben?')) return null;
  const asksForDone =
    has(folded, 'erledigte[nr]?') ||
    (has(folded, 'erledigt') && !has(folded, 'nicht|muss|muessen|werden'));
  const words = searchWords(typed).filter((word) => !TASK_QUESTION_FILLERS.has(word));
  return queryOf('tasks', { status: asksForDone ? 'done' : 'open', search: words.join(' ') });
}

function has(folded: string, words: string): boolean {
  return wholeWords(words).test(folded);
}

function begins(folded: string, words: string): boolean {
  return startingWords(words).test(folded);
}

function withoutEndMarks(text: string): string {
  return text
    .trim()
    .replace(/[.!]+$/, '')
    .trim();
}
