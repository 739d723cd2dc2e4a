import { Worker } from 'node:worker_threads';
import type { Command } from './commands.ts';
import type { DeviceStart, SavedDevice } from './conditions.ts';

/** One of the pupil's devices: the real app without its screens, in a thread of its own. */
export interface SimulatedDevice {
  run<Result = unknown>(name: Command['name'], pick?: number, text?: string): Promise<Result>;
  /** Ends the app in the middle of its work, opens it again with what it had stored, and signs in. */
  restart(email: string): Promise<void>;
  end(): Promise<void>;
}

interface Answer {
  id: number;
  result?: unknown;
  error?: string;
}

/** `file` is the script that was built from `device.ts`. */
export function startDevice(file: string, start: DeviceStart): SimulatedDevice {
  let worker = open(null);
  let lastId = 0;
  const waiting = new Map<number, (answer: Answer) => void>();

  function open(saved: SavedDevice | null): Worker {
    const opened = new Worker(file, { workerData: { ...start, saved } });
    opened.on('message', (answer: Answer) => {
      waiting.get(answer.id)?.(answer);
      waiting.delete(answer.id);
    });
    return opened;
  }

  async function run<Result>(name: Command['name'], pick?: number, text?: string): Promise<Result> {
    lastId += 1;
    const id = lastId;
    worker.postMessage({ id, command: { name, pick, text } });
    const { result, error } = await new Promise<Answer>((answer) => waiting.set(id, answer));
    if (error) throw new Error(`${name}: ${error}`);
    return result as Result;
  }

  return {
    run,
    async restart(email) {
      const saved = await run<SavedDevice>('stop');
      await worker.terminate();
      worker = open(saved);
      await run('signIn', 0, email);
    },
    async end() {
      await worker.terminate();
    },
  };
}
