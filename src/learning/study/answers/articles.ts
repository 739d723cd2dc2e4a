/**
 * Articles of German, English, French, Spanish and Italian, and the English "to". "i" is an article
 * only before a single word that ends with "i": in "i libri", but not in "I am".
 */
const ARTICLES =
  'der|die|das|den|dem|des|ein|eine|einen|the|a|an|to|le|la|les|un|une|el|los|las|una|unos|unas|il|lo|gli|uno|i(?= \\S+i$)';

const ARTICLE_PATTERN = new RegExp(`^(?:(${ARTICLES}) |(l') ?)`);

/** As in "der/die Jugendliche" and "un/une élève". */
const ARTICLE_PAIR = new RegExp(`^(${ARTICLES})/(${ARTICLES}) (.+)$`);

/** Splits the article off the start of an answer without capitals, as `foldAnswer` returns it. */
export function splitArticle(text: string): { article: string; rest: string } {
  const match = ARTICLE_PATTERN.exec(text);
  if (!match) return { article: '', rest: text };
  return { article: match[1] ?? match[2], rest: text.slice(match[0].length) };
}

/** Returns "der Jugendliche" and "die Jugendliche" for "der/die Jugendliche". */
export function splitArticlePair(text: string): string[] {
  const [, first, second, word] = ARTICLE_PAIR.exec(text) ?? [];
  return word ? [`${first} ${word}`, `${second} ${word}`] : [text];
}
