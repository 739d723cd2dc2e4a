import { execFileSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/**
 * The path of the first of these programs that exists, or null. If none exists, tries again after
 * installing these Debian packages, which needs `apt-get` and a process that is root.
 */
export function findProgram(names: string[], packages: string[]): string | null {
  const path = findOnPath(names);
  if (path || process.getuid?.() !== 0 || !findOnPath(['apt-get'])) return path;

  console.log(`Installing ${packages.join(', ')} …`);
  execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' });
  const install = ['install', '-y', '-qq', '--no-install-recommends', ...packages];
  execFileSync('apt-get', install, { stdio: 'inherit' });
  return findOnPath(names);
}

function findOnPath(names: string[]): string | null {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const files = names.flatMap((name) => folders.map((folder) => join(folder, name)));
  return files.find(isProgram) ?? null;
}

function isProgram(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
