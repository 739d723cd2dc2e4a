/**
 * The bridge that the native shell puts on the page as `PultinoNative`. In the browser it is
 * missing. Its plugins answer with promises and report events to listeners.
 */
export interface NativeShell {
  platform: 'ios' | 'android';
  plugins: Record<string, object | undefined>;
}

export interface NativeListenerHandle {
  remove(): Promise<void>;
}

interface NativeEventSource {
  addListener(
    event: string,
    listener: (detail: never) => void,
  ): NativeListenerHandle | Promise<NativeListenerHandle>;
}

declare global {
  var PultinoNative: NativeShell | undefined;
}

export function isNativeApp(): boolean {
  return globalThis.PultinoNative !== undefined;
}

export function platformName(): 'ios' | 'android' | 'web' {
  return globalThis.PultinoNative?.platform ?? 'web';
}

export function isIos(): boolean {
  return platformName() === 'ios';
}

export function isAndroid(): boolean {
  return platformName() === 'android';
}

/** Null in the browser and in a shell without this plugin. */
export function nativePlugin<T extends object>(name: string): T | null {
  return (globalThis.PultinoNative?.plugins[name] as T | undefined) ?? null;
}

/**
 * Listens to an event of a native plugin; the result ends it, also while the shell is still
 * registering. Does nothing where the plugin is missing.
 */
export function listenNative<Detail>(
  plugin: string,
  event: string,
  listener: (detail: Detail) => void,
): () => void {
  const source = nativePlugin<NativeEventSource>(plugin);
  if (!source) return () => {};

  const registering = Promise.resolve(source.addListener(event, listener)).catch((error) => {
    console.warn(`listenNative ${plugin} ${event} error:`, error);
    return null;
  });
  return () => void registering.then((handle) => handle?.remove());
}
