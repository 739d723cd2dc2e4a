import { globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';

const ENTRY = 'src/main.tsx';

const STATIC_IMPORT = /^@?import (?!type)(?:[^;]*? from )?['"]([.#][^'"]+)['"]/gm;
const DYNAMIC_IMPORT = /import\('([.#][^']+)'\)/g;

const parts = partsFrom(ENTRY, []);
const files = [...new Set(parts.flatMap((part) => part.files))];

test('every part of the app loads the stylesheets that its classes need', () => {
  const known = classesOfSheets(globSync('src/**/*.css'));
  const missing = parts.flatMap(({ files: added, loaded }) => {
    const present = classesOfSheets(loaded);
    return added.flatMap((file) =>
      classesOfScreen(file)
        .filter((name) => known.has(name) && !present.has(name))
        .map((name) => `${file}: ${name}`),
    );
  });
  expect(missing).toEqual([]);
});

test('every custom property that is read gets a value somewhere', () => {
  const defined = new Set(files.flatMap((file) => find(file, /(--[\w-]+)['"]?[:,]/g)));
  const unknown = files.flatMap((file) =>
    find(file, /(?:var|-)\((--[\w-]+)\)/g)
      .filter((name) => !defined.has(name))
      .map((name) => `${file}: ${name}`),
  );
  expect(unknown).toEqual([]);
});

/** `files` are loaded together; `loaded` also includes all files that were loaded before. */
interface Part {
  files: string[];
  loaded: string[];
}

function partsFrom(entry: string, before: string[]): Part[] {
  const loaded = new Set([...before, entry]);
  for (const file of loaded) {
    if (!before.includes(file))
      for (const other of importsOf(file, STATIC_IMPORT)) loaded.add(other);
  }
  const part = { files: [...loaded].slice(before.length), loaded: [...loaded] };
  const later = part.files.flatMap((file) => importsOf(file, DYNAMIC_IMPORT));
  return [part, ...later.flatMap((file) => partsFrom(file, part.loaded))];
}

function importsOf(file: string, pattern: RegExp): string[] {
  return find(file, pattern).map((path) =>
    path.startsWith('#') ? path.replace('#', 'src') : join(dirname(file), path),
  );
}

function classesOfSheets(among: string[]): Set<string> {
  const sheets = among.filter((file) => file.endsWith('.css'));
  return new Set(sheets.flatMap((sheet) => find(sheet, /\.([a-z][\w-]*)(?=[^;{}]*\{)/g)));
}

function classesOfScreen(file: string): string[] {
  return find(file, /(?:lassName="|classNames\(\s*')([^"']*)/g).flatMap((list) => list.split(' '));
}

function find(file: string, pattern: RegExp): string[] {
  return [...readFileSync(file, 'utf8').matchAll(pattern)].map((match) => match[1]);
}
