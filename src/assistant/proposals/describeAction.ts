import { taskKindLabel } from '#/data/model/kindLabel.ts';
import type { Grade, Task } from '#/data/model/records.ts';
import { colorName } from '#/data/subjects/colorWords.ts';
import { gradeTitle } from '#/grades/rules/gradeKinds.ts';
import type { AssistantContext } from '../questions/answer.ts';
import { shortDateLabel } from '../questions/answerDays.ts';
import { findSubject } from '../questions/scope.ts';
import type { AssistantAction, SubjectPatch } from './action.ts';

type Records = Pick<AssistantContext, 'subjects' | 'grades' | 'config'>;

/** Tells the AI what the pupil was offered. The caller adds the outcome, such as "abgebrochen". */
export function describeAction(action: AssistantAction, records: Records): string {
  switch (action.type) {
    case 'create_task':
      return `${taskPhrase(action.task, records)} eintragen`;
    case 'create_test':
      return `${testPhrase(action.grade, records)} vormerken`;
    case 'edit_task':
      return `${taskPhrase(action.task, records)} ${editPhrase(action.patch.dueDate, action.patch.title)}`;
    case 'edit_grade':
      return `${testPhrase(action.grade, records)} ${editPhrase(action.patch.date, action.patch.title)}`;
    case 'delete_task':
      return `${taskPhrase(action.task, records)} löschen`;
    case 'delete_grade':
      return `${testPhrase(action.grade, records)} löschen`;
    case 'create_deck':
      return `Kasten „${action.deck.name}“${subjectInBrackets(action.deck, records)} anlegen`;
    case 'edit_subject':
      return `Fach ${action.subject.name} ändern: ${subjectChangesPhrase(action.patch)}`;
    case 'learn':
      return learnPhrase(action, records);
    case 'open':
      return `Seite „${action.label}“ öffnen`;
    case 'undo':
      return `Rückgängig: ${action.entry.label}`;
  }
}

function taskPhrase(task: Omit<Task, 'id' | 'createdAt'>, records: Records): string {
  const kind = taskKindLabel(task.kind, records.config);
  return `${kind} „${task.title}“${subjectInBrackets(task, records)}, fällig ${shortDateLabel(task.dueDate)}`;
}

function testPhrase(grade: Omit<Grade, 'id'>, { subjects, config }: Records): string {
  const subject = findSubject(subjects, grade.subjectId)?.name ?? 'unbekanntem Fach';
  return `Prüfung ${gradeTitle(grade, config)} in ${subject} am ${shortDateLabel(grade.date)}`;
}

function editPhrase(date: number | undefined, title: string | undefined): string {
  const newDate = date === undefined ? '' : ` auf ${shortDateLabel(date)}`;
  return `ändern${newDate}${title ? ` mit Titel „${title}“` : ''}`;
}

function subjectChangesPhrase({ color, teacher, room }: SubjectPatch): string {
  return [
    color && `Farbe ${colorName(color)}`,
    teacher && `Lehrkraft ${teacher}`,
    room && `Raum ${room}`,
  ]
    .filter(Boolean)
    .join(', ');
}

function learnPhrase(
  action: { subjectId?: string; gradeId?: string },
  { subjects, grades, config }: Records,
): string {
  const subject = findSubject(subjects, action.subjectId);
  const test = grades.find(({ id }) => id === action.gradeId);
  const forSubject = subject ? ` für ${subject.name}` : '';
  return `Lernsession starten${forSubject}${test ? ` (${gradeTitle(test, config)})` : ''}`;
}

function subjectInBrackets(record: { subjectId?: string }, { subjects }: Records): string {
  const subject = findSubject(subjects, record.subjectId);
  return subject ? ` (${subject.name})` : '';
}
