import { minuteOfDay, timeToMinutes } from '#/data/base/dates.ts';
import { currentLessonAt, lastLessonEndMinutes } from '#/data/calendar/scheduleNow.ts';
import { isCardDue } from '#/data/decks/leitner.ts';
import type { Absence, Deck, Flashcard, Lesson, Subject } from '#/data/model/records.ts';
import { absenceKindLabel } from '#/data/model/schoolConstants.ts';
import { absenceDateRange } from '../../absences/absences.ts';
import type { HomeEventInput, OpenExcuse } from './homeEventTypes.ts';

/** Of a day without lessons: a test on it is over by then. */
const USUAL_SCHOOL_END_MIN = 16 * 60;

export function dueCardCounts(
  flashcards: Flashcard[],
  decks: Deck[],
  time: number,
): Pick<HomeEventInput, 'dueFlashcards' | 'dueBySubjectId'> {
  const subjectIdByDeck = new Map(decks.map(({ id, subjectId }) => [id, subjectId]));
  const dueBySubjectId = new Map<string, number>();
  let dueFlashcards = 0;
  for (const card of flashcards) {
    if (!isCardDue(card, time)) continue;
    dueFlashcards += 1;
    const subjectId = subjectIdByDeck.get(card.deckId);
    if (subjectId) dueBySubjectId.set(subjectId, (dueBySubjectId.get(subjectId) ?? 0) + 1);
  }
  return { dueFlashcards, dueBySubjectId };
}

/** How far the school day has come, by the lessons that are taught on it. */
export function schoolDayProgress(
  taught: Lesson[],
  subjects: Subject[],
  now: Date,
): Pick<HomeEventInput, 'activeSubjectId' | 'todayPastSubjectIds' | 'isSchoolDayOver'> {
  const minute = minuteOfDay(now);
  return {
    activeSubjectId: currentLessonAt(taught, subjects, now)?.subject.id ?? null,
    todayPastSubjectIds: taught
      .filter(({ end }) => timeToMinutes(end) <= minute)
      .map(({ subjectId }) => subjectId),
    isSchoolDayOver: minute >= (lastLessonEndMinutes(taught, now) ?? USUAL_SCHOOL_END_MIN),
  };
}

/** An absence without a deadline asks for nothing. */
export function openExcusesOf(absences: Absence[]): OpenExcuse[] {
  return absences.flatMap((absence) => {
    const { id, kind, status, excuseDueDate: dueDate } = absence;
    if (status !== 'offen' || dueDate === undefined) return [];
    return {
      id,
      kindLabel: absenceKindLabel(kind),
      rangeLabel: absenceDateRange(absence),
      dueDate,
    };
  });
}
