import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { threadId } from 'node:worker_threads';
import { PGlite } from '@electric-sql/pglite';

const FOLDER = join(import.meta.dirname, '../../node_modules/.cache/pultino');

/**
 * A database in memory, as `make` returns it for this version. Making one keeps a core busy for
 * seconds and every test file wants its own, so the next ones are copies of the first.
 */
export async function openCopy(version: string, make: () => Promise<PGlite>): Promise<PGlite> {
  const file = join(FOLDER, `${version}.tar`);
  const image = readImage(file);
  if (image) return PGlite.create({ dataDir: 'memory://', loadDataDir: new Blob([image]) });

  const sql = await make();
  await storeImage(file, await sql.dumpDataDir('none'));
  return sql;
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
