import { Capacitor, type PluginListenerHandle, registerPlugin } from '@capacitor/core';

interface NativeEventSource {
  addListener(event: string, listener: (detail: never) => void): Promise<PluginListenerHandle>;
}

/** Plugins are kept, since registering one twice logs a warning. */
const registeredPlugins = new Map<string, object>();

export function isNativeApp(): boolean {
  return Capacitor.isNativePlatform();
}

export function platformName(): 'ios' | 'android' | 'web' {
  return Capacitor.getPlatform() as 'ios' | 'android' | 'web';
}

export function isIos(): boolean {
  return platformName() === 'ios';
}

export function isAndroid(): boolean {
  return platformName() === 'android';
}

/**
 * Null in the browser and in a shell without this plugin. Never return the result from an async
 * function: it is a proxy that has every method, even `then`, so it would be taken for a promise.
 */
export function nativePlugin<T extends object>(name: string): T | null {
  if (!Capacitor.isPluginAvailable(name)) return null;
  if (!registeredPlugins.has(name)) registeredPlugins.set(name, registerPlugin(name));
  return registeredPlugins.get(name) as T;
}

/**
 * Listens to an event of a native plugin. Returns a function that unsubscribes, even if the shell
 * has not finished registering the listener. Does nothing where the plugin is missing.
 */
export function listenNative<Detail>(
  plugin: string,
  event: string,
  listener: (detail: Detail) => void,
): () => void {
  const source = nativePlugin<NativeEventSource>(plugin);
  if (!source) return () => {};

  const registering = source.addListener(event, listener).catch((error) => {
    console.warn(`listenNative ${plugin} ${event} error:`, error);
    return null;
  });
  return () => void registering.then((handle) => handle?.remove());
}
