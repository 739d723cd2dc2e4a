const CHIMES = {
  small: { frequencies: [659.25, 987.77], vibrationMs: 120 },
  big: { frequencies: [523.25, 659.25, 783.99, 1046.5], vibrationMs: 250 },
};

const NOTE_GAP_SECONDS = 0.11;

/** Keeps the chimes of a countdown's end and of the result dialog from overlapping. */
const MIN_GAP_MS = 1000;

let audio: AudioContext | undefined;
let lastChimeAt = Number.NEGATIVE_INFINITY;

/** Browsers only allow sound that was prepared during a tap, and no tap happens when time is up. */
export function prepareFocusChime(): void {
  try {
    audio ??= new AudioContext();
    // In Safari the state can also be "interrupted", after a phone call.
    if (audio.state !== 'running') audio.resume().catch(() => {});
  } catch {
    // The device has no sound.
  }
}

export function playFocusChime(kind: keyof typeof CHIMES = 'small'): void {
  if (performance.now() - lastChimeAt < MIN_GAP_MS) return;
  lastChimeAt = performance.now();
  const { frequencies, vibrationMs } = CHIMES[kind];
  prepareFocusChime();
  for (const [index, frequency] of frequencies.entries()) {
    if (audio) playNote(audio, frequency, audio.currentTime + index * NOTE_GAP_SECONDS);
  }
  navigator.vibrate?.(vibrationMs);
}

function playNote(context: AudioContext, frequency: number, start: number): void {
  const volume = context.createGain();
  volume.gain.setValueAtTime(0, start);
  volume.gain.linearRampToValueAtTime(0.17, start + 0.02);
  volume.gain.exponentialRampToValueAtTime(0.0001, start + 0.36);

  const tone = context.createOscillator();
  tone.frequency.value = frequency;
  tone.connect(volume).connect(context.destination);
  tone.start(start);
  tone.stop(start + 0.42);
}
