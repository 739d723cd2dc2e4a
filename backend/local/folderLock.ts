import { createHash } from 'node:crypto';
import { rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

/** Prevents a second server from using the data folder: two would destroy each other's data. */
export async function lockFolder(folder: string): Promise<Server> {
  const lock = await lockPath(folder);
  if (!lock) {
    throw new Error(
      `Another Pultino server is already using the data folder ${resolve(folder)}. Stop that one first.`,
    );
  }
  return lock;
}

/**
 * Locks a file or folder until the returned server is closed; null if it is locked already. The
 * lock is a local socket: once the process has ended, even if it was killed, nobody answers there.
 */
export async function lockPath(path: string): Promise<Server | null> {
  const name = `pultino-${createHash('sha256').update(resolve(path)).digest('hex').slice(0, 16)}`;
  const address = process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : join(tmpdir(), name);
  const lock = (await listen(address)) ?? (await takeOver(address));
  return lock?.unref() ?? null;
}

/** Takes the lock if nobody answers: a killed process has then left the socket's file behind. */
async function takeOver(address: string): Promise<Server | null> {
  if (await isAnswered(address)) return null;
  rmSync(address, { force: true });
  return listen(address);
}

function listen(address: string): Promise<Server | null> {
  return new Promise((done, fail) => {
    const server = createServer((socket) => socket.destroy());
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? done(null) : fail(error),
    );
    server.listen(address, () => done(server));
  });
}

function isAnswered(address: string): Promise<boolean> {
  return new Promise((done) => {
    const socket = connect(address, () => {
      socket.destroy();
      done(true);
    });
    socket.once('error', () => done(false));
  });
}
