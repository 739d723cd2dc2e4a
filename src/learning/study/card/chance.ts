/** Drawn once for each session, so that `saltedCoin` decides the same until the session ends. */
export function studyRunSalt(): string {
  return String(Math.random());
}

/** Heads or tails, the same for the same key and salt. */
export function saltedCoin(key: string, salt: string): boolean {
  const text = key + salt;
  let hash = 0;
  for (let index = 0; index < text.length; index++) {
    hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0;
  }
  // Without these two steps, the last bit would only be the parity of the characters. Another salt
  // would then change the result of all keys or of none.
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) & 1) === 0;
}

export function shuffleList<Item>(items: readonly Item[]): Item[] {
  return [...drawFrom(items)];
}

/** The items in random order (Fisher-Yates). Taking only the first few of a long list is cheap. */
export function* drawFrom<Item>(items: readonly Item[]): Generator<Item> {
  const swapped = new Map<number, number>();
  for (let last = items.length - 1; last >= 0; last--) {
    const place = Math.floor(Math.random() * (last + 1));
    yield items[swapped.get(place) ?? place];
    swapped.set(place, swapped.get(last) ?? last);
  }
}

/** `limit` items in random order; 0 means all. */
export function drawSample<Item>(items: readonly Item[], limit: number): Item[] {
  return shuffleList(items).slice(0, limit || undefined);
}
