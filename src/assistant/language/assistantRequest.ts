import { soundsAsked } from './askedLine.ts';
import { soundsWorried } from './distress.ts';
import { WORD_END } from './words.ts';

// In these patterns, a blank matches any white space.
const GREETINGS = 'hey|hallo|hi|pultino';
const QUESTION_WORDS =
  'wann|warum|wieso|weshalb|wer|wen|wem|wessen|welche[rsnm]?|was|wo|wohin|woher|wie|wieviel';
const QUESTION_PHRASES = 'gibt es|habe? ich|hast du|kannst du|könntest du|ist mein|sind meine';
const UNDO_PHRASES = [
  String.raw`mach\p{L}* (?:das|es|die letzte \S+) (?:bitte )?rückgängig`,
  'rückgängig',
  'nimm (?:das|es) (?:bitte )?zurück',
  'undo',
].join('|');
const COMMAND_VERBS = [
  'zeige?|such|finde?|erkläre?|beantworte?|ändere?|verschiebe?|stelle?|setz|fasse?|hilf|prüfe?',
  'öffne|oeffne|geh zu|lösche?|loesche?|entferne?|starte?|trage?|erstelle?|leg',
].join('|');

const REQUEST_START = new RegExp(
  [
    `^(?:${GREETINGS}|${QUESTION_WORDS}|${QUESTION_PHRASES})${WORD_END}`,
    `^(?:bitte )?(?:${UNDO_PHRASES})${WORD_END}`,
    `^(?:bitte )?(?:${COMMAND_VERBS}) `,
  ]
    .join('|')
    .replaceAll(' ', String.raw`\s+`),
  'iu',
);

/**
 * Whether a line is a question, greeting or order for the assistant instead of a quick entry. So is
 * what a pupil tells of herself, such as a call for help: it needs an answer and is no homework.
 */
export function isAssistantRequest(line: string): boolean {
  const isRequest = /[?？]/.test(line) || REQUEST_START.test(line.trim()) || soundsAsked(line);
  return isRequest || soundsWorried(line);
}
