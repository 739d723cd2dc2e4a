import {
  findSubjectByName,
  findSubjectInText,
  type NamedSubject,
} from '#/data/subjects/findSubject.ts';
import { splitWords } from '../../language/words.ts';
import { dueDateFromText, MIN_TITLE_LENGTH, splitLessonDuePhrase } from './dueFromText.ts';
import { DUE_KINDS, type HomeworkDraft, validDayKey } from './homeworkDraft.ts';

/** What the device's language model made of the text. */
interface UnderstoodTask {
  title: string;
  subjectName?: string;
  dueDate?: string;
  dueKind?: string;
}

/** Turns the recognised lines into drafts, for when the device's language model finds no tasks. */
export function draftsFromTextLines(
  lines: { text: string }[],
  subjectNames: string[],
  now: Date,
): HomeworkDraft[] {
  const drafts = lines.map(({ text }) => {
    const line = collapseSpaces(text);
    return {
      ...splitLessonDuePhrase(line),
      subjectName: findSubjectInText(line, named(subjectNames))?.name,
      dueDate: dueDateFromText(line, now),
    };
  });
  return distinctDrafts(drafts);
}

export function normalizeUnderstoodTasks(
  tasks: UnderstoodTask[],
  subjectNames: string[],
): HomeworkDraft[] {
  const drafts = tasks.map((task) => {
    const { title, dueKind } = splitLessonDuePhrase(collapseSpaces(task.title));
    return {
      title,
      subjectName: findSubjectByName(task.subjectName, named(subjectNames))?.name,
      dueDate: validDayKey(task.dueDate),
      dueKind: DUE_KINDS.find((kind) => kind === task.dueKind) ?? dueKind,
    };
  });
  return distinctDrafts(drafts);
}

function named(subjectNames: string[]): NamedSubject[] {
  return subjectNames.map((name) => ({ name }));
}

function collapseSpaces(text: string): string {
  return splitWords(text).join(' ');
}

/** Leaves out short titles and repetitions. The same title in two subjects is no repetition. */
function distinctDrafts(drafts: HomeworkDraft[]): HomeworkDraft[] {
  const keys = drafts.map(({ title, subjectName }) => `${title.toLowerCase()}\n${subjectName}`);
  return drafts.filter(
    ({ title }, index) => title.length >= MIN_TITLE_LENGTH && keys.indexOf(keys[index]) === index,
  );
}
