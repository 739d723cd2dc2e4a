import type { Subject } from '#/data/model/records.ts';
import type { SubjectWord } from '#/data/subjects/findSubject.ts';
import { isAppointmentAt, isTodoNoun, isTodoVerb } from '../language/todoWords.ts';
import { withoutFullStop } from '../language/words.ts';
import type { TokenRange } from './draft.ts';
import type { Numbers } from './lineNumbers.ts';
import { namedPeriods } from './missedLessons.ts';
import { type Found, positionsOf, type TokenLine } from './tokenLine.ts';

/** What a line says of lessons that do not take place. */
export interface LessonsOff {
  /** The words that say so. */
  range: TokenRange;
  /** Only the lessons of the line's subject: "Freitag fällt Sport aus". */
  isOfSubject: boolean;
  /** "Sport und Kunst fallen aus" */
  isOneOfSeveral?: boolean;
}

// In these patterns, "_" is a day and "FACH" the line's subject.
const CANCELLED = String.raw`(?:(?:ent|aus)(?:faellt|fallen|fall)|ausgefallen|(?:faellt|fallen|fiel) (?:\S+ )*?aus|finden?t? (?:\S+ )*?nicht statt)`;
const WORD_END = '(?=[ ,]|$)';
const NO_SCHOOL = pattern(
  `(?:schul|unterrichts|hitze|kaelte|schnee)frei|keine schule|schule ${CANCELLED}|(?:schulfreier|paedagogischer|(?:schul)?autonomer) tag`,
);
/** "Ferien vom 19. bis 23.10.", but not "Herbstferien Oma besuchen". */
const HOLIDAYS =
  /^(?:(?:_|vo[nm]|am|bis|zum|sind|-|–) )*[a-z]*ferien,?(?: (?:_|vo[nm]|am|bis|zum|sind|-|–))*$/;
/** Nobody has lessons, unless the line names a subject or some lessons. */
const NO_LESSONS = pattern(`kein unterricht|unterricht ${CANCELLED}|(?<!\\bhat .*)frei(?! ge)`);
const CANCELLED_LESSON = pattern(
  `${CANCELLED}|schluss|keine?n? FACH(?=,|$| (?:_|weil|wegen|wg|am)\\b)`,
);
/** "Mathe AG" is no lesson. */
const LESSON = pattern(
  `FACH(?=,|$| (?:_|am|und|u|&|${CANCELLED}|aus|frei|faellt|krank|(?:doppel)?stunden?|std|unterricht)${WORD_END})`,
);
const LESSON_ENDING = /^(?:(?:(?:doppel)?stunden?|std|unterricht|lehrer(?:in)?))?$/;
/** Beside a number or one of these words, only a part of the day is free. */
const PART_OF_DAY = /^(?:\d.*|block|(?:vor|nach)mittags?|frueher|eher|spaeter|schluss)$/;

/** The lessons that do not take place; null if the line is about anything else. */
export function findLessonsOff(
  line: TokenLine,
  numbers: Numbers,
  subject: Found<SubjectWord<Subject>> | null,
): LessonsOff | null {
  const { dates, periods, places, times } = numbers;
  const words = line.words.map(withoutFullStop);
  const isOther = (word: string, index: number) =>
    isTodoNoun(word) || isTodoVerb(word) || isAppointmentAt(words, index);
  if (places.size > 0 || words.slice(0, line.reasonStart).some(isOther)) return null;

  const days = new Set([...dates, ...periods].flatMap(positionsOf));
  const isLesson = subject !== null && LESSON_ENDING.test(subject.value.rest);
  const text = words
    .map((word, index) => {
      const meaning = days.has(index)
        ? '_'
        : isLesson && subject.range.start === index
          ? 'FACH'
          : word;
      return /,$/.test(line.tokens[index]) ? `${meaning},` : meaning;
    })
    .join(' ');
  const noSchool = NO_SCHOOL.exec(text) ?? (text.includes('_') ? HOLIDAYS.exec(text) : null);
  const noLessons = NO_LESSONS.exec(text);
  const found = noSchool ?? noLessons ?? CANCELLED_LESSON.exec(text);
  if (!found) return null;

  const start = text.slice(0, found.index).split(' ').length - 1;
  const range = { start, end: start + found[0].split(' ').length };
  if (!noSchool && LESSON.test(text)) {
    return {
      range,
      isOfSubject: true,
      isOneOfSeveral: /FACH (?:und|u|&) |(?:und|u|&) FACH/.test(text),
    };
  }
  if (namedPeriods(line, numbers)) return { range, isOfSubject: false };
  const isPart = words.some(
    (word, index) => PART_OF_DAY.test(word) && !days.has(index) && !times.positions.has(index),
  );
  // "Frei" alone says too little.
  const isWholeDay = noSchool ?? (noLessons && (days.size > 0 || noLessons[0] !== 'frei'));
  return isWholeDay && !isPart ? { range, isOfSubject: false } : null;
}

function pattern(source: string): RegExp {
  return new RegExp(`(?<=^|[ ,])(?:${source})${WORD_END}`);
}
