import { addDays, calendarDaysBetween, isoLocal, WEEKDAY_NAMES } from '#/data/base/dates.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { AssistantAnswer } from '../answer.ts';
import { parseDateKey } from '../answerDays.ts';
import { type AssistantIntent, type AssistantQuery, queryOf } from '../query.ts';

/** A chip under an answer. A tap sends its `text`; without a `text`, its `query` is answered. */
export interface ChatSuggestion {
  label: string;
  text?: string;
  query?: AssistantQuery;
  /** The pupil says with the tap that `text` is no call for help. */
  isForSchool?: boolean;
  /** A tap opens the editor for an absence on this day. */
  absenceDay?: number;
  /** A tap closes the chat and puts these words into the capture bar. */
  line?: string;
  /** A tap opens the editor for this grade. */
  grade?: Partial<Grade>;
}

const INTENTS_THAT_ASK_BACK: AssistantIntent[] = ['create_test', 'edit_subject', 'subject'];
const SUBJECT_CHOICES = 4;
const NEAR_DAY_LABELS = ['Morgen', 'Übermorgen'];

const TASKS_CHIP = chip('Offene Aufgaben', 'tasks');

/** `query` is the message's first question or order; `subjects` has the most used first. */
export function followUpSuggestions(
  query: AssistantQuery,
  answer: AssistantAnswer,
  now: Date,
  subjects: Subject[],
): ChatSuggestion[] {
  const asksBack =
    INTENTS_THAT_ASK_BACK.includes(query.intent) &&
    answer.actions.length === 0 &&
    answer.lead.endsWith('?');
  if (asksBack && query.subjects.length === 0) return subjectChoices(query, subjects);
  if (asksBack && query.intent === 'create_test' && !query.date) return dayChoices(query, now);
  return nextQuestions(query, answer, now);
}

function subjectChoices(query: AssistantQuery, subjects: Subject[]): ChatSuggestion[] {
  return subjects
    .filter(({ isCustom }) => !isCustom)
    .slice(0, SUBJECT_CHOICES)
    .map(({ name }) => ({ label: name, query: { ...query, subjects: [name] } }));
}

function dayChoices(query: AssistantQuery, now: Date): ChatSuggestion[] {
  return [1, 2, 3, 4].map((offset, index) => {
    const day = addDays(now, offset);
    const label = NEAR_DAY_LABELS[index] ?? WEEKDAY_NAMES[day.getDay()];
    return { label, query: { ...query, date: isoLocal(day) } };
  });
}

function nextQuestions(
  query: AssistantQuery,
  answer: AssistantAnswer,
  now: Date,
): ChatSuggestion[] {
  const subject = query.subjects.at(0);
  const weakest = answer.averages.at(-1)?.subject.name;
  const tomorrow = dayAfterChip(now, now);
  switch (query.intent) {
    case 'day':
    case 'school_day':
      return [
        dayAfterChip(new Date(parseDateKey(query.from) ?? now), now),
        testsChip(),
        TASKS_CHIP,
      ];
    case 'homework':
      return subject ? [gradesChip(subject), testsChip(subject), tomorrow] : [tomorrow];
    case 'tasks':
    case 'termine':
      return [tomorrow, testsChip(subject)];
    case 'tests':
      return [gradesChip(subject), tomorrow];
    case 'grades':
      if (subject) return [testsChip(subject), homeworkChip(subject)];
      return weakest ? [gradesChip(weakest), testsChip()] : [testsChip()];
    case 'find':
      return [tomorrow, gradesChip(), chip('Wann sind Ferien?', 'holidays')];
    case 'holidays':
      return [tomorrow, testsChip()];
    case 'friends':
    case 'absences':
    case 'lesson_now':
      return [tomorrow];
    case 'needed_grade':
      return [gradesChip(subject), testsChip(subject)];
    case 'subject':
      return subject ? [homeworkChip(subject), gradesChip(subject)] : [];
    case 'decks':
      return [chip('Wie lange hab ich gelernt?', 'study')];
    case 'study':
      return [chip('Welche Karten sind fällig?', 'decks'), testsChip()];
    case 'create_task':
      return [TASKS_CHIP, tomorrow];
    case 'create_test':
      return [testsChip(subject)];
    case 'create_deck':
      return [chip('Meine Karteikarten', 'decks')];
    case 'edit':
    case 'delete':
      return [TASKS_CHIP, testsChip()];
    case 'edit_subject':
      return subject ? [chip(`Infos zu ${subject}`, 'subject', subject)] : [];
    case 'ask':
      return query.options;
    default:
      return [];
  }
}

function dayAfterChip(previous: Date, now: Date): ChatSuggestion {
  const day = addDays(previous, 1);
  const isTomorrow = calendarDaysBetween(day, now) === 1;
  const label = isTomorrow ? 'Was hab ich morgen?' : `Und ${WEEKDAY_NAMES[day.getDay()]}?`;
  return { label, query: queryOf('day', { from: isoLocal(day) }) };
}

function testsChip(subject?: string): ChatSuggestion {
  return chip(subject ? `Prüfungen in ${subject}` : 'Welche Prüfungen kommen?', 'tests', subject);
}

function gradesChip(subject?: string): ChatSuggestion {
  return chip(subject ? `Schnitt in ${subject}` : 'Wie ist mein Schnitt?', 'grades', subject);
}

function homeworkChip(subject: string): ChatSuggestion {
  return chip(`Was ist in ${subject} auf?`, 'homework', subject);
}

function chip(label: string, intent: AssistantIntent, subject?: string): ChatSuggestion {
  return { label, query: queryOf(intent, { subjects: subject ? [subject] : [] }) };
}
