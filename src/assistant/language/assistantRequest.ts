import { soundsAsked } from './askedLine.ts';
import { WORD_END } from './words.ts';

// In these patterns, a blank matches any white space.
const GREETINGS = 'hey|hallo|hi|pultino';
const QUESTION_WORDS =
  'wann|warum|wieso|weshalb|wer|wen|wem|wessen|welche[rsnm]?|was|wo|wohin|woher|wie|wieviel';
const QUESTION_PHRASES = 'gibt es|habe? ich|hast du|kannst du|könntest du|ist mein|sind meine';
const UNDO_PHRASES = [
  String.raw`mach\p{L}* (?:das|es|alles|die letzte \S+) (?:bitte )?rückgängig`,
  'rückgängig',
  'nimm (?:das|es) (?:bitte )?zurück',
  'undo',
].join('|');
/** What the app can do; the other verbs ask for words. */
const ORDER_VERBS =
  'ändere?|verschiebe?|stelle?|setz|öffne|oeffne|geh zu|lösche?|loesche?|entferne?|starte?|trage?|erstelle?|leg';
const OTHER_VERBS = 'zeige?|such|finde?|erkläre?|beantworte?|fasse?|hilf|prüfe?';

const ORDER_START = startOf(
  `(?:bitte )?(?:${UNDO_PHRASES})${WORD_END}`,
  `(?:bitte )?(?:${ORDER_VERBS}) `,
);
const REQUEST_START = startOf(
  `(?:${GREETINGS}|${QUESTION_WORDS}|${QUESTION_PHRASES})${WORD_END}`,
  `(?:bitte )?(?:${OTHER_VERBS}) `,
);

/** Whether a line is a question, greeting or order for the assistant instead of a quick entry. */
export function isAssistantRequest(line: string): boolean {
  return (
    /[?？]/.test(line) || isOrder(line) || REQUEST_START.test(line.trim()) || soundsAsked(line)
  );
}

/** Whether a line tells the app to do something: "Verschieb alles um einen Tag". */
export function isOrder(line: string): boolean {
  return ORDER_START.test(line.trim());
}

function startOf(...phrases: string[]): RegExp {
  return new RegExp(`^(?:${phrases.join('|').replaceAll(' ', String.raw`\s+`)})`, 'iu');
}
