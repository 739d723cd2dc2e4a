import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { threadId } from 'node:worker_threads';
import { PGlite, type PGliteOptions } from '@electric-sql/pglite';

const FOLDER = join(import.meta.dirname, '../../node_modules/.cache/pultino');

const IN_MEMORY: PGliteOptions = {
  dataDir: 'memory://',
  // Every start clears these buffers, and the default is 128 MB.
  startParams: [...PGlite.defaultStartParams, '-c', 'shared_buffers=16MB'],
};

/**
 * A database in memory, as `migrate` leaves it for this version. Making one keeps a core busy for
 * seconds and every test file wants its own, so the next ones are copies of the first.
 */
export async function openCopy(
  version: string,
  migrate: (sql: PGlite) => Promise<void>,
): Promise<PGlite> {
  const file = join(FOLDER, `${version}.tar`);
  const image = readImage(file);
  if (image) return PGlite.create({ ...IN_MEMORY, loadDataDir: new Blob([image]) });

  const sql = await PGlite.create({ ...IN_MEMORY, initDbStartParams: ['--wal-segsize=1'] });
  await migrate(sql);
  await removeTemplates(sql);
  await storeImage(file, await sql.dumpDataDir('none'));
  return sql;
}

/** They would be half of what each copy has to read. */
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

/** Under a name of its own until it is whole, since others may be reading. */
async function storeImage(file: string, image: Blob): Promise<void> {
  const draft = `${file}.${process.pid}-${threadId}`;
  mkdirSync(FOLDER, { recursive: true });
  for (const name of readdirSync(FOLDER)) {
    if (name.endsWith('.tar')) rmSync(join(FOLDER, name), { force: true });
  }
  writeFileSync(draft, new Uint8Array(await image.arrayBuffer()));
  renameSync(draft, file);
}
