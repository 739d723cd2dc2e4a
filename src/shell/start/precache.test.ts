import { expect, test } from 'vitest';
import { isOfRelease, isPrecached, precachedFile } from './precache.ts';

const files = ['/', '/assets/index-1a2b.js', '/icon.png'];

test.each<[request: string, isPageVisit: boolean, file: string | null]>([
  ['/', true, '/'],
  ['/noten/4711', true, '/'],
  ['/storage', true, '/'],
  ['/assets/index-1a2b.js', false, '/assets/index-1a2b.js'],
  ['/assets/index-old.js', false, null],
  ['/downloads/pultino.apk', true, null],
  ['/auth/v1/authorize', true, null],
  ['/functions/v1/calendar', true, null],
  ['/rest/v1/grades', false, null],
])('a request for %s (page visit: %s) gets the stored file %s', (request, isPageVisit, file) => {
  expect(precachedFile(request, isPageVisit, files)).toBe(file);
});

test('of pictures and downloads, only the icon is kept on the device', () => {
  const build = ['/assets/a.js', '/icon.png', '/preview.png', '/desk/1.svg', '/downloads/a.js'];
  expect(build.filter(isPrecached)).toEqual(['/assets/a.js', '/icon.png']);
});

const page = (script: string) => `<script>load("/assets/${script}.js")</script>`;

test.each<[what: string, file: string, type: string, text: string, isRight: boolean]>([
  ['a script', '/assets/index-1a2b.js', 'text/javascript', 'run()', true],
  ['the page in place of a missing script', '/assets/index-1a2b.js', 'text/html', '', false],
  ['the page', '/', 'text/html; charset=utf-8', page('index-1a2b'), true],
  ['the page of the release before', '/', 'text/html', page('index-old'), false],
])('isOfRelease: %s', async (_what, file, type, text, isRight) => {
  const answer = new Response(text, { headers: { 'content-type': type } });
  expect(await isOfRelease(file, answer, files)).toBe(isRight);
});
