/*
 * Compares files of the repository as text, with paths relative to the working directory, and
 * calls no function. The names of entry files, the configuration blocks, the package versions and
 * the default holiday service are each derived from one place and expected in another.
 */
import { globSync, readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { parseEnv } from 'node:util';
import { expect, test } from 'vitest';
import { imports } from './deno.json';
import { HOLIDAY_SERVICE_URL } from './settings.ts';

const read = (file: string) => readFileSync(file, 'utf8');

test('every function has an entry file and a block in the configuration', () => {
  // Modules without a line that starts with an exported `handle` function are skipped, so they
  // need no entry.
  const names = globSync('backend/functions/*.ts')
    .filter((file) => /^export (async )?function handle\(/m.test(read(file)))
    .map((file) => basename(file, '.ts'));
  // Together with the lookup of each name below, equal counts rule out an entry left over from a
  // removed function.
  expect(readdirSync('backend/hosted/entries')).toHaveLength(names.length);
  for (const name of names) {
    const entry = `backend/hosted/entries/${name}.ts`;
    expect(read(entry)).toContain(`/functions/${name}.ts'`);
    expect(read('supabase/config.toml')).toContain(
      `[functions.${name}]\nentrypoint = "../${entry}"`,
    );
  }
});

test('the deployed functions get the packages that they import, in the tested versions', () => {
  const sources = globSync('backend/{functions,hosted}/**/*.ts', { exclude: ['**/*.test.ts'] });
  // Relative paths start with a dot and `node:fs` contains a colon, so neither matches.
  const packages = sources
    .flatMap((file) => [...read(file).matchAll(/(?:from |import\()'([@\w][^':]*)'/g)])
    .map(([, name]) => name);
  const locked = JSON.parse(read('package-lock.json')).packages;
  const pinned = (name: string) => `npm:${name}@${locked[`node_modules/${name}`].version}`;
  expect(imports).toEqual(Object.fromEntries(packages.map((name) => [name, pinned(name)])));
});

test('app and functions use the same holiday service by default', () => {
  expect(parseEnv(read('.env')).VITE_HOLIDAY_SERVICE_URL).toBe(HOLIDAY_SERVICE_URL);
});
