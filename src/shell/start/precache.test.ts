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

test('the device keeps the icon, but no preview, drawings of the landing page or downloads', () => {
  const build = ['/assets/a.js', '/icon.png', '/preview.png', '/desk/1.svg', '/downloads/a.js'];
  expect(build.filter(isPrecached)).toEqual(['/assets/a.js', '/icon.png']);
});

const page = (script: string) => `<script>load("/assets/${script}.js")</script>`;

test.each<[rule: string, file: string, type: string, text: string, isRight: boolean]>([
  ['accepts a script', '/assets/index-1a2b.js', 'text/javascript', 'run()', true],
  ['rejects the page instead of a script', '/assets/index-1a2b.js', 'text/html', '', false],
  ['accepts the page', '/', 'text/html; charset=utf-8', page('index-1a2b'), true],
  ['rejects the page of the previous release', '/', 'text/html', page('index-old'), false],
])('isOfRelease %s', async (_rule, file, type, text, isRight) => {
  const answer = new Response(text, { headers: { 'content-type': type } });
  expect(await isOfRelease(file, answer, files)).toBe(isRight);
});
