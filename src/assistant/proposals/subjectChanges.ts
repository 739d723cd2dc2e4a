import type { Subject } from '#/data/model/records.ts';
import { COLOR_WORDS } from '#/data/subjects/colorWords.ts';
import { type AssistantAnswer, answerOf } from '../questions/answer.ts';
import type { AssistantQuery } from '../questions/query.ts';
import type { Scope } from '../questions/scope.ts';
import type { SubjectPatch } from './action.ts';

/**
 * For "bunt", the next subject gets the colour this many places further on in `COLOR_WORDS`. So
 * neighbours differ clearly. Every colour is used, because this number and the number of colours
 * have no common divisor.
 */
const MIXED_COLOR_STEP = 5;

export function proposeSubjectChanges({ query, subjects, context }: Scope): AssistantAnswer {
  if (subjects.length === 0) return answerOf('Welches Fach soll ich ändern?');

  const onlyName = subjects.length === 1 ? subjects[0].name : null;
  if (!query.color && !query.teacher && !query.room) {
    return answerOf(
      `Was soll ich an ${onlyName ?? 'den Fächern'} ändern – Farbe, Lehrkraft oder Raum?`,
    );
  }

  const actions = subjects
    .map((subject, position) => {
      const lessons = context.lessons.filter(
        ({ subjectId, room }) =>
          subjectId === subject.id && query.room && room && room !== query.room,
      );
      const patch = subjectPatch(subject, position, query);
      if (lessons.length > 0) patch.room = query.room;
      return { type: 'edit_subject' as const, subject, patch, lessons };
    })
    .filter(({ patch }) => Object.keys(patch).length > 0);
  if (actions.length === 0)
    return answerOf(`Das ist bei ${onlyName ?? 'diesen Fächern'} schon so eingestellt.`);

  const what = actions.length === 1 ? actions[0].subject.name : `${actions.length} Fächer`;
  return answerOf(`${what} so ändern?`, { actions });
}

function subjectPatch(subject: Subject, position: number, query: AssistantQuery): SubjectPatch {
  const { teacher, room } = query;
  const color = colorValue(query.color, position);
  const patch: SubjectPatch = {};
  if (color && color !== subject.color.toLowerCase()) patch.color = color;
  if (teacher && teacher !== subject.teacher) patch.teacher = teacher;
  if (room && room !== subject.room) patch.room = room;
  return patch;
}

function colorValue(color: string, position: number): string | undefined {
  if (color.startsWith('#')) return color.toLowerCase();
  if (color !== 'bunt') return COLOR_WORDS.get(color);
  return [...COLOR_WORDS.values()][(position * MIXED_COLOR_STEP) % COLOR_WORDS.size];
}
