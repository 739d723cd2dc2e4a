/** Page and exercise as typed; the page is never empty. */
export function bookTitle(page: string, exercise: string): string {
  return `Buch Seite ${[page.trim(), exercise.trim()].filter(Boolean).join('/')}`;
}

export function vocabTitle(page: string, from: string, to: string): string {
  const range = from.trim() || to.trim() ? ` ${from.trim()}->${to.trim()}` : '';
  return `Vokabeln Seite ${page.trim()}${range}`;
}

/** Puts the word and a blank in place of the selection; the caret moves behind them. */
export function insertWord(text: string, word: string, start = text.length, end = start) {
  const before = `${text.slice(0, start)}${word} `;
  return { text: before + text.slice(end), caret: before.length };
}
