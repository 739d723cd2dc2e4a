import { type DeckFile, DeckFileError, parseDeckJson } from '#/data/decks/deckFile.ts';
import { absoluteAppUrl, isLocalhost } from '#/data/device/hosts.ts';
import { isNativeApp } from '#/data/device/platform.ts';

/** Messengers cut longer links. */
export const MAX_DECK_LINK_LENGTH = 8000;

const COMPRESSED_PREFIX = 'z_';

/** Encodes a whole deck as text for a link. */
export async function encodeDeckShareCode(file: DeckFile): Promise<string> {
  const bytes = new TextEncoder().encode(JSON.stringify(file));
  try {
    const compressed = await pipeBytes(bytes, new CompressionStream('deflate'));
    return COMPRESSED_PREFIX + toBase64Url(new Uint8Array(await compressed.arrayBuffer()));
  } catch {
    return toBase64Url(bytes);
  }
}

/** Ignores punctuation after the code, which comes from the message around the link. */
export async function decodeDeckShareCode(input: string | null | undefined): Promise<DeckFile> {
  if (!input) throw new DeckFileError('Kein Kasten-Code angegeben.');
  const code = cleanDeckShareCode(input);
  const bytes = fromBase64Url(
    code.startsWith(COMPRESSED_PREFIX) ? code.slice(COMPRESSED_PREFIX.length) : code,
  );

  // Always tries to decompress first, because a messenger may have removed the prefix.
  try {
    const inflated = await pipeBytes(bytes, new DecompressionStream('deflate'));
    return parseDeckJson(await inflated.text());
  } catch {
    return parsePlainDeck(bytes);
  }
}

/** Removes the punctuation that followed the link in a message. */
export function cleanDeckShareCode(input: string): string {
  return input.trim().replace(/[\s)*.,;>]+$/, '');
}

/** The link that opens the deck in the browser. */
export function deckShareLink(code: string): string {
  const query = `import=${code}`;
  // The native app runs on localhost, too, but its links must work for everybody.
  if (isLocalhost() && !isNativeApp()) return `${location.origin}/karten?${query}`;
  return absoluteAppUrl('/karten', query);
}

/** The link that hands the deck to the installed app. */
export function deckAppLink(code: string): string {
  return `merkheft://karten?import=${encodeURIComponent(code)}`;
}

function parsePlainDeck(bytes: Uint8Array): DeckFile {
  try {
    return parseDeckJson(new TextDecoder().decode(bytes));
  } catch {
    throw new DeckFileError('Der geteilte Link konnte nicht gelesen werden.');
  }
}

function pipeBytes(
  bytes: Uint8Array<ArrayBuffer>,
  transform: CompressionStream | DecompressionStream,
): Response {
  return new Response(new Blob([bytes]).stream().pipeThrough(transform));
}

function toBase64Url(bytes: Uint8Array): string {
  const binary = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
  return btoa(binary).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');
}

function fromBase64Url(text: string): Uint8Array<ArrayBuffer> {
  const base64 = text.replaceAll('-', '+').replaceAll('_', '/').replace(/=+$/, '');
  try {
    return Uint8Array.from(atob(base64), (char) => char.charCodeAt(0));
  } catch {
    throw new DeckFileError(
      'Der Kasten-Link enthält ungültige Zeichen oder wurde im Messenger abgeschnitten.',
    );
  }
}
