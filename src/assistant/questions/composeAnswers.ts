import { proposeEntryChanges, proposeUndo } from '../proposals/entryChanges.ts';
import { proposeLearning, proposeOpening } from '../proposals/navigation.ts';
import { proposeDeck, proposeTask, proposeTest } from '../proposals/newRecords.ts';
import { proposeSubjectChanges } from '../proposals/subjectChanges.ts';
import { type AssistantAnswer, type AssistantContext, answerOf } from './answer.ts';
import { answerAbsences, answerDay, answerHolidays } from './answers/calendarAnswers.ts';
import { answerFriends } from './answers/friendsAnswer.ts';
import { answerGrades, answerTests } from './answers/gradeAnswers.ts';
import { answerDecks, answerStudy } from './answers/learningAnswers.ts';
import { answerNeededGrade } from './answers/neededGradeAnswer.ts';
import { answerSubject } from './answers/subjectAnswer.ts';
import {
  answerAppointments,
  answerFind,
  answerHomework,
  answerTasks,
} from './answers/taskAnswers.ts';
import { answerCancelled, answerLessonNow, answerSchoolDay } from './answers/timetableAnswers.ts';
import type { AssistantIntent, AssistantQuery } from './query.ts';
import { type Scope, scopeOf } from './scope.ts';

const MAX_LEADS = 4;

const HELP_LEAD =
  'Hi! Ich bin pultino KI, dein Helfer für alles rund um die Schule. Frag mich einfach in deinen eigenen Worten – oder tipp auf ein Beispiel:';
const NO_ANSWER_LEAD =
  'Da muss ich leider passen – das kann ich noch nicht. Aber ich helfe dir gern bei allem rund um die Schule: Ich sage dir, was morgen ansteht, wie deine Noten stehen oder wann die nächsten Ferien sind. Und ich trage Aufgaben und Prüfungen für dich ein oder starte eine Lernsession.';

const COMPOSERS: Record<AssistantIntent, (scope: Scope) => AssistantAnswer> = {
  day: answerDay,
  homework: answerHomework,
  tasks: answerTasks,
  termine: answerAppointments,
  tests: answerTests,
  grades: answerGrades,
  find: answerFind,
  holidays: answerHolidays,
  friends: answerFriends,
  subject: answerSubject,
  decks: answerDecks,
  study: answerStudy,
  absences: answerAbsences,
  school_day: answerSchoolDay,
  lesson_now: answerLessonNow,
  needed_grade: answerNeededGrade,
  cancelled: answerCancelled,
  learn: proposeLearning,
  open: proposeOpening,
  create_task: proposeTask,
  create_test: proposeTest,
  create_deck: proposeDeck,
  edit: proposeEntryChanges,
  edit_subject: proposeSubjectChanges,
  delete: proposeEntryChanges,
  undo: proposeUndo,
  ask: ({ query }) => answerOf(query.ask),
  help: () => answerOf(HELP_LEAD, { help: true }),
  chat: () => answerOf(NO_ANSWER_LEAD),
  solve: () => answerOf(NO_ANSWER_LEAD),
  unknown: () => answerOf(NO_ANSWER_LEAD),
};

export function composeAnswer(
  query: AssistantQuery,
  context: AssistantContext,
  now: Date,
): AssistantAnswer {
  return COMPOSERS[query.intent](scopeOf(query, context, now));
}

/** Each query is one step of a message. Their answers are combined into one. */
export function composeAnswers(
  queries: AssistantQuery[],
  context: AssistantContext,
  now: Date,
): AssistantAnswer {
  const answers = queries.map((query) => composeAnswer(query, context, now));
  if (answers.length === 1) return answers[0];

  const all = <Item>(listOf: (answer: AssistantAnswer) => Item[]) => answers.flatMap(listOf);
  return answerOf(combinedLead(answers), {
    tasks: oncePerId(all(({ tasks }) => tasks)),
    lessons: oncePerId(all(({ lessons }) => lessons)),
    grades: oncePerId(all(({ grades }) => grades)),
    holidays: oncePerId(all(({ holidays }) => holidays)),
    absences: oncePerId(all(({ absences }) => absences)),
    averages: all(({ averages }) => averages),
    friends: all(({ friends }) => friends),
    actions: all(({ actions }) => actions),
    subjectInfos: all(({ subjectInfos }) => subjectInfos),
    decks: all(({ decks }) => decks),
    stats: all(({ stats }) => stats),
    more: answers.reduce((sum, { more }) => sum + more, 0),
    hasAlternatives: answers.some(({ hasAlternatives }) => hasAlternatives),
  });
}

function combinedLead(answers: AssistantAnswer[]): string {
  const proposing = answers.filter(({ actions }) => actions.length > 0);
  const others = answers.filter(({ actions }) => actions.length === 0);
  const leads = new Set([...proposalLeads(proposing), ...others.map(({ lead }) => lead)]);
  return [...leads].filter(Boolean).slice(0, MAX_LEADS).join(' ');
}

function proposalLeads(answers: AssistantAnswer[]): string[] {
  if (answers.length < 2 || answers.some(({ hasAlternatives }) => hasAlternatives)) {
    return answers.map(({ lead }) => lead);
  }
  const actions = answers.flatMap((answer) => answer.actions);
  const isChange = actions.every(({ type }) => type !== 'open' && type !== 'learn');
  const proposals = `${actions.length} ${isChange ? 'Änderungen' : 'Vorschläge'}`;
  return [
    `Ich habe ${proposals} vorbereitet – du kannst sie einzeln oder alle zusammen übernehmen.`,
  ];
}

function oncePerId<Item extends { id: string }>(items: Item[]): Item[] {
  return items.filter((item, index) => items.findIndex(({ id }) => id === item.id) === index);
}
