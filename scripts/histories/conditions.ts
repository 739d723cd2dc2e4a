import 'fake-indexeddb/auto';
import { workerData } from 'node:worker_threads';

/** What a simulated device starts with. */
export interface DeviceStart {
  backendUrl: string;
  backendKey: string;
  /** How far its clock is ahead. */
  clockOffsetMs: number;
  /** What the last run of the app left behind. */
  saved: SavedDevice | null;
}

export interface SavedDevice {
  storage: [string, string][];
  tables: Record<string, unknown[]>;
  confirmed: ConfirmedChange[];
}

/** A change that the pupil made on this device and that its database confirmed. */
export interface ConfirmedChange {
  key: string;
  isDeletion: boolean;
  changedAt: number;
  record: unknown;
}

type Fault = 'lose answer' | 'refuse';

const start = workerData as DeviceStart;
const sockets = new Set<WebSocket>();
const network = { isOnline: true, isFrozen: false, faults: [] as Fault[] };
let clockOffsetMs = start.clockOffsetMs;

// Before anything of the app is loaded: it finds a browser's world with faults to order.
const texts = new Map(start.saved?.storage);
Object.assign(globalThis, {
  historyBackend: { url: start.backendUrl, key: start.backendKey },
  localStorage: {
    get length() {
      return texts.size;
    },
    key: (index: number) => [...texts.keys()][index] ?? null,
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => texts.set(key, text),
    removeItem: (key: string) => texts.delete(key),
    clear: () => texts.clear(),
  },
  location: new URL('http://localhost/'),
  fetch: faultyFetch(globalThis.fetch),
  WebSocket: class extends WebSocket {
    constructor(url: string | URL, protocols?: string | string[]) {
      super(network.isOnline ? url : 'ws://127.0.0.1:9', protocols);
      sockets.add(this);
      this.addEventListener('close', () => sockets.delete(this));
    }
  },
  // The client waits for seconds before it connects again; a history takes no longer than that.
  setTimeout: faster(globalThis.setTimeout),
});
// Refusals and lost connections are what a history is about.
console.warn = () => {};
const systemNow = Date.now;
Date.now = () => systemNow() + clockOffsetMs;

export function setOnline(isOnline: boolean): void {
  network.isOnline = isOnline;
  if (!isOnline) cutLiveChannel();
}

export function cutLiveChannel(): void {
  for (const socket of sockets) socket.close();
}

/** From now on the app hears nothing more, as if it had been closed. */
export function freezeNetwork(): void {
  network.isFrozen = true;
}

/** Happens to the next write. */
export function orderFault(fault: Fault): void {
  network.faults.push(fault);
}

export function clearFaults(): void {
  network.faults = [];
}

export function moveClock(byMs: number): void {
  clockOffsetMs += byMs;
}

export function savedStorage(): [string, string][] {
  return [...texts];
}

function faultyFetch(request: typeof fetch): typeof fetch {
  return async (input, init) => {
    const forever = new Promise<never>(() => {});
    if (network.isFrozen) return forever;
    if (!network.isOnline) throw new TypeError('fetch failed');

    const isWrite =
      /\/rest\/v1\/(?!rpc|user_settings)/.test(String(input)) && init?.method !== 'GET';
    const fault = isWrite ? network.faults.shift() : undefined;
    if (fault === 'refuse' && init?.method === 'POST') return refusal();
    const response = await request(input, init);
    if (network.isFrozen) return forever;
    if (!network.isOnline || fault === 'lose answer') throw new TypeError('fetch failed');
    return response;
  };
}

function refusal(): Response {
  const message = 'new row violates row-level security policy';
  return Response.json({ code: '42501', message }, { status: 403 });
}

function faster(wait: typeof setTimeout): unknown {
  return (run: () => void, ms = 0, ...rest: unknown[]) =>
    wait(run, ms >= 500 ? ms / 20 : ms, ...rest);
}
