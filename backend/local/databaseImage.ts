import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { threadId } from 'node:worker_threads';
import { PGlite, type PGliteOptions } from '@electric-sql/pglite';
import { lockPath } from './folderLock.ts';

const FOLDER = join(import.meta.dirname, '../../node_modules/.cache/pultino');

const IN_MEMORY: PGliteOptions = {
  dataDir: 'memory://',
  // Every start has to clear these buffers, which take 128 MB by default.
  startParams: [...PGlite.defaultStartParams, '-c', 'shared_buffers=16MB'],
};

/**
 * Opens a new database in memory with the schema of this version. `migrate` takes seconds and every
 * test file needs a database, so it runs only once and each database is a copy of the result.
 */
export async function openCopy(
  version: string,
  migrate: (sql: PGlite) => Promise<void>,
): Promise<PGlite> {
  const file = join(FOLDER, `${version}.tar`);
  const image = readImage(file) ?? (await waitForImage(file, migrate));
  return PGlite.create({ ...IN_MEMORY, loadDataDir: new Blob([image]) });
}

/** Test files start at the same time: one process makes the image, and the others wait for it. */
async function waitForImage(
  file: string,
  migrate: (sql: PGlite) => Promise<void>,
): Promise<Uint8Array<ArrayBuffer>> {
  const lock = await lockPath(file);
  try {
    const image = readImage(file) ?? (lock && (await makeImage(file, migrate)));
    if (image) return image;
  } finally {
    lock?.close();
  }
  await setTimeout(200);
  return waitForImage(file, migrate);
}

async function makeImage(
  file: string,
  migrate: (sql: PGlite) => Promise<void>,
): Promise<Uint8Array<ArrayBuffer>> {
  const sql = await PGlite.create({ ...IN_MEMORY, initDbStartParams: ['--wal-segsize=1'] });
  await migrate(sql);
  await removeTemplates(sql);
  const dump = await sql.dumpDataDir('none');
  await sql.close();
  const image = new Uint8Array(await dump.arrayBuffer());
  storeImage(file, image);
  return image;
}

/** Without the template databases, each copy has only half as much to read. */
async function removeTemplates(sql: PGlite): Promise<void> {
  await sql.exec("update pg_database set datistemplate = false where datname like 'template_'");
  await sql.exec('drop database template0');
  await sql.exec('drop database template1');
  await sql.exec('checkpoint');
}

function readImage(file: string): Buffer<ArrayBuffer> | null {
  try {
    return readFileSync(file);
  } catch {
    return null;
  }
}

/** Writes to a temporary name first, because other processes may be reading the image. */
function storeImage(file: string, image: Uint8Array): void {
  const draft = `${file}.${process.pid}-${threadId}`;
  mkdirSync(FOLDER, { recursive: true });
  for (const name of readdirSync(FOLDER)) {
    if (name.endsWith('.tar')) rmSync(join(FOLDER, name), { force: true });
  }
  writeFileSync(draft, image);
  renameSync(draft, file);
}
