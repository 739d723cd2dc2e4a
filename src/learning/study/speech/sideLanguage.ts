/** The language of a card's side, by the start of its label. */
const SIDE_LANGUAGES: [label: RegExp, language: string][] = [
  [/^(englisch|english)/i, 'en-GB'],
  [/^(französisch|franzoesisch|french|français|francais)/i, 'fr-FR'],
  [/^(spanisch|spanish|español|espanol)/i, 'es-ES'],
  [/^(italienisch|italian)/i, 'it-IT'],
  [/^(russisch|russian)/i, 'ru-RU'],
  [/^(niederländisch|niederlaendisch|dutch)/i, 'nl-NL'],
  [/^(portugiesisch|portuguese)/i, 'pt-PT'],
  [/^(türkisch|tuerkisch|turkish)/i, 'tr-TR'],
  [/^(polnisch|polish)/i, 'pl-PL'],
  [/^(chinesisch|chinese)/i, 'zh-CN'],
  [/^(japanisch|japanese)/i, 'ja-JP'],
];

/** The `lang` of a card's side. Without it, a screen reader reads "house" like a German word. */
export function sideLanguage(label = ''): string | undefined {
  return SIDE_LANGUAGES.find(([pattern]) => pattern.test(label.trim()))?.[1];
}
