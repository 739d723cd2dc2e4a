import { halfYearKey } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import type { HalfYearResult } from './halfYearResults.ts';
import { byPoints, sumOfPoints } from './points.ts';
import type { RequiredGroup } from './ruleSetTypes.ts';
import { bringInGroup } from './subjectClasses.ts';

const HISTORY = /geschicht/i;
const SOCIAL_SCIENCES = /sozialwiss|sowi|^sw( |$)/i;

/**
 * The keys of results that must count in North Rhine-Westphalia: all of a language, a science and a
 * social science, the last two of a second language or science, and two each of history and social
 * sciences.
 */
export function nrwBringIn(
  subjects: Subject[],
  results: HalfYearResult[],
  completeIds: Set<string>,
): Set<string> {
  // First a subject of which all results count anyway, then the longest and best one.
  const inOrder = (courses: HalfYearResult[][]) =>
    courses
      .filter((course) => course.length > 0)
      .sort(
        (a, b) =>
          Number(completeIds.has(b[0].subjectId)) - Number(completeIds.has(a[0].subjectId)) ||
          b.length - a.length ||
          sumOfPoints(b) - sumOfPoints(a),
      );
  const coursesOf = (group: RequiredGroup) =>
    inOrder(
      subjects
        .filter((subject) => bringInGroup(subject) === group)
        .map(({ id }) => results.filter(({ subjectId }) => subjectId === id)),
    );
  const bestTwo = (name: RegExp) =>
    byPoints(results.filter(({ subjectName }) => name.test(subjectName))).slice(0, 2);

  const [language = [], ...languages] = coursesOf('fremdsprache');
  const [science = [], ...sciences] = coursesOf('naturwissenschaft');
  const [society = []] = coursesOf('gesellschaftswissenschaft');
  const lastTwo = [...languages, ...sciences].map((course) =>
    course.filter(({ term }) => term > 2),
  );
  const [second = []] = inOrder(lastTwo);
  const required = [language, science, society, second, bestTwo(HISTORY), bestTwo(SOCIAL_SCIENCES)];
  return new Set(required.flat().map(halfYearKey));
}
