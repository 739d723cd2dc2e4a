const COMPOSING_KEY_CODE = 229;

interface Layer {
  priority: number;
  close: () => void;
}

/** The topmost first. */
let layers: Layer[] = [];

/** Escape calls `close` while no layer is above this one. Returns the unsubscribe function. */
export function closeOnEscape(close: () => void, priority: number): () => void {
  const layer = { priority, close };
  layers = [layer, ...layers].sort((a, b) => b.priority - a.priority);
  document.addEventListener('keydown', closeTopmost);
  return () => {
    layers = layers.filter((other) => other !== layer);
    if (layers.length === 0) document.removeEventListener('keydown', closeTopmost);
  };
}

/** Whether the key belongs to a word being composed. In Safari, only the key code shows it. */
export function isComposing(event: KeyboardEvent): boolean {
  return event.isComposing || event.keyCode === COMPOSING_KEY_CODE;
}

function closeTopmost(event: KeyboardEvent) {
  if (event.key === 'Escape' && !event.repeat && !isComposing(event)) layers[0]?.close();
}
