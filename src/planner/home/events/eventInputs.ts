import { minuteOfDay, timeToMinutes } from '#/data/base/dates.ts';
import { lessonsOnDay } from '#/data/calendar/dayTimeline.ts';
import { currentLessonAt } from '#/data/calendar/scheduleNow.ts';
import type { WeekResolver } from '#/data/calendar/weekRotation.ts';
import { isCardDue } from '#/data/decks/leitner.ts';
import type { Absence, Deck, Flashcard, Lesson, Subject } from '#/data/model/records.ts';
import { absenceKindLabel } from '#/data/model/schoolConstants.ts';
import { absenceDateRange } from '../../absences/absences.ts';
import type { HomeEventInput, OpenExcuse } from './homeEventTypes.ts';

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

/** How far the school day has come, by the plain timetable without the day's changes. */
export function schoolDayProgress(
  lessons: Lesson[],
  subjects: Subject[],
  now: Date,
  weekOf: WeekResolver,
): Pick<HomeEventInput, 'activeSubjectId' | 'todayPastSubjectIds'> {
  return {
    activeSubjectId: currentLessonAt(lessons, subjects, now, weekOf)?.subject.id ?? null,
    todayPastSubjectIds: lessonsOnDay(lessons, now, weekOf)
      .filter(({ end }) => timeToMinutes(end) <= minuteOfDay(now))
      .map(({ subjectId }) => subjectId),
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
