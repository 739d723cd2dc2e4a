import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { speakText, speechLocaleFor } from './speechService.ts';

const account = vi.hoisted(() => ({ isSignedIn: true }));
vi.mock('#/data/clients/backend.ts', () => ({
  BACKEND_URL: '',
  BACKEND_KEY: 'public',
  mayHaveSession: () => account.isSignedIn,
  openBackend: async () => ({ auth: { getSession: async () => ({ data: { session: {} } }) } }),
}));

let heard: string[];
const tts = vi.fn(async (_url: string, request: RequestInit) => {
  const { text } = JSON.parse(String(request.body));
  return new Response(text, { headers: { 'Content-Type': 'audio/mpeg' } });
});

beforeEach(() => {
  heard = [];
  account.isSignedIn = true;
  tts.mockClear();
  const entries = new Map<string, Response>();
  const cache = {
    match: async (key: string) => entries.get(key)?.clone(),
    put: async (key: string, entry: Response) => entries.set(key, entry),
  };
  const readUrl = fetch;
  vi.stubGlobal('fetch', tts);
  vi.stubGlobal('caches', { open: async () => cache });
  vi.stubGlobal('speechSynthesis', {
    cancel() {},
    speak: ({ lang }: SpeechSynthesisUtterance) => heard.push(`device ${lang}`),
  });
  vi.stubGlobal('SpeechSynthesisUtterance', class {});
  vi.stubGlobal(
    'Audio',
    class {
      src: string;
      constructor(src: string) {
        this.src = src;
      }
      pause() {}
      async play() {
        heard.push(
          this.src.startsWith('data:') ? 'silence' : await (await readUrl(this.src)).text(),
        );
      }
    },
  );
});
afterEach(() => vi.unstubAllGlobals());

test('the label of the card side determines its language', () => {
  const labels = [' Englisch (UK)', 'Spanisch', 'Latein', 'Deutsch', ''];
  expect(labels.map((label) => speechLocaleFor(label))).toEqual([
    'en-GB',
    'es-ES',
    null,
    null,
    null,
  ]);
});

test('on a device without a voice, cards are read aloud only with AI', () => {
  Reflect.deleteProperty(globalThis, 'speechSynthesis');
  const locales = [true, false].map((mayUseAi) => speechLocaleFor('Englisch', mayUseAi));
  expect(locales).toEqual(['en-GB', null]);
});

test('a spoken word is fetched once, and can be played again after signing out', async () => {
  // Phones only play a sound later if its element was started by the tap, here with silence.
  const speaking = speakText('house', 'en-GB');
  expect(heard, 'within the tap').toEqual(['silence']);
  await speaking;

  account.isSignedIn = false;
  await speakText('house', 'en-GB');
  await speakText('tree', 'en-GB');
  expect(heard).toEqual(['silence', 'house', 'silence', 'house', 'silence', 'device en-GB']);
  expect(tts).toHaveBeenCalledOnce();
});

test.each([
  ['en-GB', 'tree'],
  // Spanish is spoken by the device.
  ['es-ES', 'device es-ES'],
])('of two quick taps only the second, in %s, is heard', async (locale, sound) => {
  await Promise.all([speakText('house', 'en-GB'), speakText('tree', locale)]);
  expect(heard.filter((entry) => entry !== 'silence')).toEqual([sound]);
});

test('with the AI switched off the device speaks, and nothing is sent', async () => {
  await speakText('house', 'en-GB', false);
  expect(heard.at(-1)).toBe('device en-GB');
  expect(tts).not.toHaveBeenCalled();
});

test('without a network the device speaks', async () => {
  tts.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await speakText('maison', 'fr-FR');
  expect(heard.at(-1)).toBe('device fr-FR');
});
