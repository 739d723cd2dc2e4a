import { sideLanguage } from './sideLanguage.ts';
import { fetchSpokenAudio } from './spokenAudioService.ts';

/** A WAV file without samples. */
const SILENT_WAV =
  'data:audio/wav;base64,UklGRiQAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQAAAAA=';

let currentAudio: HTMLAudioElement | null = null;

/** Null where this device cannot read a card's side aloud. German and Latin are never read. */
export function speechLocaleFor(label: string, mayUseAi = true): string | null {
  const locale = sideLanguage(label);
  if (!locale) return null;
  return (mayUseAi && hasServerVoice(locale)) || 'speechSynthesis' in globalThis ? locale : null;
}

/**
 * Resolves once speaking has started, and never fails. Of two quick calls, only the second is
 * spoken. The server's voice needs AI; without `mayUseAi`, the device's own voice speaks.
 */
export async function speakText(text: string, locale: string, mayUseAi = true): Promise<void> {
  currentAudio?.pause();
  currentAudio = null;
  globalThis.speechSynthesis?.cancel();
  if (!mayUseAi || !hasServerVoice(locale)) return synthesize(text, locale);

  // Started before the request, because phones only play an element that was started by the tap.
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
