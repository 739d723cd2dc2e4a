import { gradeTitle } from '#/grades/rules/gradeKinds.ts';
import { subjectPath } from '#/grades/rules/subjectPath.ts';
import { type AssistantAnswer, answerOf } from '../questions/answer.ts';
import { findPage } from '../questions/pages.ts';
import {
  findSubject,
  hasTopic,
  isUpcomingTest,
  matchingGrades,
  type Scope,
} from '../questions/scope.ts';
import { matchesSearchWords } from '../questions/searchWords.ts';

export function proposeLearning(scope: Scope): AssistantAnswer {
  const { context } = scope;
  const test = (hasTopic(scope) ? matchingGrades(scope) : [])
    .filter((grade) => isUpcomingTest(grade, scope.today))
    .sort((a, b) => a.date - b.date)
    .at(0);
  const subject = scope.subjects.at(0) ?? findSubject(context.subjects, test?.subjectId);

  const propose = (lead: string) =>
    answerOf(lead, { actions: [{ type: 'learn', subjectId: subject?.id, gradeId: test?.id }] });
  if (test) return propose(`Für ${gradeTitle(test, context.config)} lernen?`);
  if (subject) return propose(`Lernsession für ${subject.name} starten?`);
  return propose('Eine Fokus-Session startest du hier oder jederzeit unter Lernen → Fokus-Timer.');
}

export function proposeOpening({ query, context, subjects, words }: Scope): AssistantAnswer {
  const isWithin = (pageId: string) => query.page === '' || query.page === pageId;
  const subject = subjects.at(0);
  if (subject && isWithin('noten')) {
    return opening(subject.name, subjectPath(subject.id, context.term));
  }

  const deck = context.decks.find(
    ({ name }) => words.length > 0 && matchesSearchWords(words, name),
  );
  if (deck && isWithin('karteikarten'))
    return opening(deck.name, `/karteikarten/${deck.id}`, `den Kasten ${deck.name}`);

  const page = findPage(query.page);
  if (page) return opening(page.label, page.path);
  return answerOf(
    'Welche Seite meinst du? Ich kann zum Beispiel Noten, Planen, Karteikarten oder einen Bereich der Einstellungen öffnen.',
  );
}

function opening(label: string, path: string, what = label): AssistantAnswer {
  return answerOf(`Ich öffne ${what}.`, { actions: [{ type: 'open', path, label }] });
}
