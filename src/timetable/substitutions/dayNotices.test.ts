import { expect, test } from 'vitest';
import {
  gradesFromNoticeScope,
  noticeOfDay,
  noticesForGrade,
  type SchoolDayNotice,
} from './dayNotices.ts';

test.each<[words: string, grades: number[] | null]>([
  ['Klassen 5-7', [5, 6, 7]],
  ['Jgst. 5.–6. und Q12', [5, 6, 12]],
  ['Raum 5-7', null],
  ['Klassen 3-7', null],
  ['q11/Q 12', [11, 12]],
  ['Q14', null],
  ['8. Klasse und Oberstufe', [8, 11, 12, 13]],
  ['8. Klasse und Q11', [8, 11]],
  ['Oberstufe: Klausur der Q12', [12]],
])('"%s" names the grades %o', (words, grades) => {
  expect(gradesFromNoticeScope('', words)).toEqual(grades && new Set(grades));
});

test.each<[rule: string, grade: number | null, ids: string[]]>([
  ['an AI summary for the grade replaces the notices of the school', 12, ['summary']],
  ['without an AI summary for the grade, the notices of the school are shown', 9, ['all']],
  ['a pupil of unknown grade sees AI summaries for any grade', null, ['summary']],
])('%s', (_rule, grade, ids) => {
  const rows = [
    { id: 'all', source: 'manual', grades: null },
    { id: 'fifth', source: 'manual', grades: [5] },
    { id: 'other', source: 'draft', grades: [] },
    { id: 'summary', source: 'ai_summary', grades: [11, 12, 13] },
  ] as SchoolDayNotice[];
  expect(noticesForGrade(rows, grade).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [6, 'Klassen 5-7: Wandertag · Schluss 11:20 Uhr'],
  [9, 'Schluss 11:20 Uhr'],
])('the banner for grade %i leaves out what is only for others', (grade, text) => {
  const rows = [
    { text: 'Wandertag', scope: 'Klassen 5-7', source: 'manual' },
    { text: 'Schluss 11:20 Uhr', scope: null, source: 'manual' },
  ] as SchoolDayNotice[];
  expect(noticeOfDay(rows, grade)).toMatchObject({ text, raw_notices: rows });
});
