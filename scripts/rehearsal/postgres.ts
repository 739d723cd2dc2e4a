import { execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { chownSync, cpSync, mkdtempSync, rmSync } from 'node:fs';
import { type AddressInfo, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { POSTGRES_FOLDER } from './tools.ts';

/** Postgres refuses to run as root. */
const OWNER = process.getuid?.() === 0 ? { uid: 65534, gid: 65534 } : null;

/** An empty server on loopback that lets every role in. Its superuser is `admin`. */
export async function startPostgres() {
  const folder = mkdtempSync(join(tmpdir(), 'pultino-postgres-'));
  if (OWNER) chownSync(folder, OWNER.uid, OWNER.gid);
  // A copy, because the user who runs Postgres may not be allowed to read the checkout.
  cpSync(POSTGRES_FOLDER, folder, { recursive: true, verbatimSymlinks: true });

  function run(program: string, ...args: string[]): void {
    execFileSync(join(folder, 'bin', program), ['-D', 'data', ...args], { cwd: folder, ...OWNER });
  }

  const port = await freePort();
  run('initdb', '--username=admin', '--auth=trust', '--encoding=UTF8', '--no-locale', '--no-sync');
  run('pg_ctl', 'start', '--log=log', '-o', `-h 127.0.0.1 -p ${port} -k ${folder}`);

  return {
    urlFor: (role: string, database = 'postgres') =>
      `postgresql://${role}@127.0.0.1:${port}/${database}?sslmode=disable`,
    close() {
      run('pg_ctl', 'stop', '--mode=immediate');
      rmSync(folder, { recursive: true });
    },
  };
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  await once(server.close(), 'close');
  return port;
}
