// biome-ignore lint/suspicious/noExplicitAny: a simulated plugin accepts any arguments
type PluginStandIn = Record<string, (...args: any[]) => unknown>;

interface PluginHeader {
  name: string;
  methods: { name: string; rtype: 'promise' | 'callback' }[];
}

/**
 * Simulates the native side of the bridge; `'web'` ends the simulation. A plugin's `addListener`
 * gets the event's name and the listener, and may return `{ remove }`. The function uses nothing
 * outside itself, so that a browser test can send its source to a page.
 */
export function pretendNativeShell(
  platform: 'ios' | 'android' | 'web',
  plugins: Record<string, object | undefined> = {},
): void {
  const page = globalThis as { Capacitor?: { PluginHeaders?: PluginHeader[] } };
  const standIns = plugins as Record<string, PluginStandIn>;
  page.Capacitor ??= {};

  // Capacitor keeps the first header object of a plugin, so this object is changed, not replaced.
  const headers = page.Capacitor.PluginHeaders ?? [];
  for (const name of Object.keys(plugins)) {
    if (!headers.some((header) => header.name === name)) headers.push({ name, methods: [] });
  }
  for (const header of headers) {
    header.methods = [...Object.keys(plugins[header.name] ?? {}), 'removeListener'].map((name) => ({
      name,
      rtype: name === 'addListener' ? 'callback' : 'promise',
    }));
  }

  Object.assign(globalThis, {
    androidBridge: platform === 'android' ? {} : undefined,
    webkit: platform === 'ios' ? { messageHandlers: { bridge: {} } } : undefined,
  });
  Object.assign(page.Capacitor, {
    PluginHeaders: headers,
    isPluginAvailable: (name: string) => plugins[name] !== undefined,
    nativeCallback: (name: string, _: string, options: { eventName: string }, listener: unknown) =>
      standIns[name].addListener(options.eventName, listener),
    async nativePromise(name: string, method: string, options?: { callbackId?: PluginStandIn }) {
      if (method === 'removeListener') return options?.callbackId?.remove();
      return options === undefined ? standIns[name][method]() : standIns[name][method](options);
    },
  });
}
