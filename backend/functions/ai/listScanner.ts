/** How many brackets are open inside an object of the list: outer object, list, object. */
const ITEM_DEPTH = 3;

/**
 * Reads a JSON object while it is still being written. The returned function accepts the next piece
 * of text, and returns the JSON of each object that it completes in the top-level list `key`.
 */
export function createListScanner(key: string): (piece: string) => string[] {
  let depth = 0;
  let isInString = false;
  let isEscaped = false;
  /** The last string read in the outer object. Inside a list, that is the list's key. */
  let outerString = '';
  let item = '';

  function readInString(char: string): void {
    if (isEscaped) isEscaped = false;
    else if (char === '\\') isEscaped = true;
    else if (char === '"') isInString = false;
    if (isInString && depth === 1) outerString += char;
  }

  function readOutside(char: string): void {
    if (char === '{' || char === '[') depth++;
    if (char === '}' || char === ']') depth--;
    if (char !== '"') return;
    isInString = true;
    if (depth === 1) outerString = '';
  }

  return (piece) => {
    const complete: string[] = [];
    for (const char of piece) {
      const wasInItem = depth >= ITEM_DEPTH;
      if (isInString) readInString(char);
      else readOutside(char);

      if (wasInItem || depth >= ITEM_DEPTH) item += char;
      if (wasInItem && depth < ITEM_DEPTH) {
        if (outerString === key) complete.push(item);
        item = '';
      }
    }
    return complete;
  };
}
