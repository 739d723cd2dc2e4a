import type { Lesson, LessonChange, LessonChangeKind } from '#/data/model/records.ts';

/** The values in the editor. Fields that the chosen kind hides keep their values. */
export interface LessonChangeForm {
  kind: LessonChangeKind;
  subjectId: string;
  teacher: string;
  room: string;
  start: string;
  end: string;
  note: string;
}

/** `lesson` is the lesson as stored in the timetable, without the day's change. */
export function lessonChangeForm(lesson: Lesson, change?: LessonChange): LessonChangeForm {
  return {
    kind: change?.kind ?? 'entfall',
    subjectId: change?.subjectId ?? lesson.subjectId,
    teacher: change?.teacher ?? '',
    room: change?.room ?? '',
    start: change?.start ?? lesson.start,
    end: change?.end ?? lesson.end,
    note: change?.note ?? '',
  };
}

/** The change to store: only the fields that its kind shows. */
export function manualLessonChange(
  form: LessonChangeForm,
  lesson: Lesson,
  date: number,
): Omit<LessonChange, 'id'> {
  const { kind, start, end } = form;
  const note = form.note.trim() || undefined;
  const room = form.room.trim() || undefined;
  const change = { date, lessonId: lesson.id, kind, source: 'manual', note };
  switch (kind) {
    case 'entfall':
      return change;
    case 'vertretung': {
      const subjectId = form.subjectId === lesson.subjectId ? undefined : form.subjectId;
      return { ...change, subjectId, teacher: form.teacher.trim() || undefined, room };
    }
    case 'raum':
      return { ...change, room };
    case 'verlegung':
      return { ...change, start: start || lesson.start, end: end || lesson.end };
  }
}
