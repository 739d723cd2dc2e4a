/** German, English, French, Spanish and Italian. */
const ARTICLES =
  'der|die|das|den|dem|des|ein|eine|einen|the|a|an|to|le|la|les|un|une|el|los|las|una|il|lo|gli|uno';

const ARTICLE_PATTERN = new RegExp(`^(?:(${ARTICLES}) |(l') ?)`);

/** As in "der/die Jugendliche" and "un/une élève". */
const ARTICLE_PAIR = new RegExp(`^(${ARTICLES})/(${ARTICLES}) (.+)$`);

/** At the start of a folded answer. */
export function splitArticle(text: string): { article: string; rest: string } {
  const match = ARTICLE_PATTERN.exec(text);
  if (!match) return { article: '', rest: text };
  return { article: match[1] ?? match[2], rest: text.slice(match[0].length) };
}

/** The word once with each article. */
export function splitArticlePair(text: string): string[] {
  const [, first, second, word] = ARTICLE_PAIR.exec(text) ?? [];
  return word ? [`${first} ${word}`, `${second} ${word}`] : [text];
}
