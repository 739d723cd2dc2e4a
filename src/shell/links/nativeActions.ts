/** What a link of the native shell, for example in a widget, asks the app to do. */
export type NativeAction =
  | { kind: 'add_task'; subjectId?: string }
  | { kind: 'take_photo'; subjectId?: string }
  | { kind: 'open_focus' }
  | { kind: 'open_today' };

const NATIVE_ACTION_EVENT = 'pultino:native-action';

/** The last action, while it has no listener: the page that carries it out may still be loading. */
let pendingNativeAction: NativeAction | null = null;

export function emitNativeAction(action: NativeAction): void {
  pendingNativeAction = action;
  window.dispatchEvent(new CustomEvent(NATIVE_ACTION_EVENT, { detail: action }));
}

/**
 * Calls the listener with each action, also with one that is already waiting. With a `kind`, other
 * actions keep waiting for their own listener. Returns the function that unsubscribes.
 */
export function onNativeAction(
  listener: (action: NativeAction) => void,
  kind?: NativeAction['kind'],
): () => void {
  if (typeof window === 'undefined') return () => {};

  function take(action: NativeAction) {
    if (kind && action.kind !== kind) return;
    pendingNativeAction = null;
    listener(action);
  }
  const onEvent = (event: Event) => take((event as CustomEvent<NativeAction>).detail);

  const waiting = pendingNativeAction;
  const timer = setTimeout(() => {
    if (waiting && pendingNativeAction === waiting) take(waiting);
  });
  window.addEventListener(NATIVE_ACTION_EVENT, onEvent);
  return () => {
    clearTimeout(timer);
    window.removeEventListener(NATIVE_ACTION_EVENT, onEvent);
  };
}
