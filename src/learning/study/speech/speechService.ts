import { fetchSpokenAudio } from './spokenAudioService.ts';

/** By the start of a side's label. German and Latin are not read aloud. */
const SPEECH_LOCALES: [label: RegExp, locale: string][] = [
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

/** A WAV file without samples. */
const SILENT_WAV =
  'data:audio/wav;base64,UklGRiQAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQAAAAA=';

let currentAudio: HTMLAudioElement | null = null;

/** Null where this device cannot read the side aloud. */
export function speechLocaleFor(label: string): string | null {
  const locale = SPEECH_LOCALES.find(([pattern]) => pattern.test(label.trim()))?.[1];
  if (!locale) return null;
  return hasServerVoice(locale) || 'speechSynthesis' in globalThis ? locale : null;
}

/**
 * Resolves once speaking has started, and never fails. Of two quick calls the second is heard. The
 * server's voice is an AI's: without it, the device speaks.
 */
export async function speakText(text: string, locale: string, mayUseAi = true): Promise<void> {
  currentAudio?.pause();
  currentAudio = null;
  globalThis.speechSynthesis?.cancel();
  if (!mayUseAi || !hasServerVoice(locale)) return synthesize(text, locale);

  // Phones let only an element play that was started within the tap, so before the request.
  const audio = new Audio(SILENT_WAV);
  currentAudio = audio;
  audio.play().catch(() => {});

  const sound = await fetchSpokenAudio(text, locale).catch(() => null);
  if (currentAudio !== audio) return;
  const isPlaying = sound !== null && (await play(audio, sound));
  if (!isPlaying && currentAudio === audio) synthesize(text, locale);
}

function hasServerVoice(locale: string): boolean {
  return /^(en|fr)-/.test(locale);
}

async function play(audio: HTMLAudioElement, sound: Blob): Promise<boolean> {
  const url = URL.createObjectURL(sound);
  const release = () => URL.revokeObjectURL(url);
  audio.src = url;
  try {
    await audio.play();
    // Also fires when the sound has ended.
    audio.onpause = release;
    return true;
  } catch {
    release();
    return false;
  }
}

function synthesize(text: string, locale: string): void {
  if (!('speechSynthesis' in globalThis)) return;
  const utterance = new SpeechSynthesisUtterance(text);
  utterance.lang = locale;
  speechSynthesis.speak(utterance);
}
