import type { Lesson, LessonChange, Subject } from './records.ts';
import type { WeekRotation } from './settings.ts';

/** A timetable that is sent to somebody else; it refers to rotation weeks by name, not by id. */
export interface SchedulePayload {
  version: 1;
  ownerName?: string;
  schoolYearName?: string;
  /** Only for a timetable with more than one week; `pattern` contains week names. */
  weekRotation?: Omit<WeekRotation, 'weeks'>;
  subjects: SharedSubject[];
  lessons: SharedLesson[];
  changes?: SharedLessonChange[];
}

export type SharedSubject = Pick<
  Subject,
  | 'id'
  | 'name'
  | 'short'
  | 'color'
  | 'icon'
  | 'category'
  | 'system'
  | 'teacher'
  | 'room'
  | 'createdAt'
>;

/** `weeks` contains week names; absent means every week. */
export type SharedLesson = Pick<
  Lesson,
  'id' | 'subjectId' | 'weekday' | 'start' | 'end' | 'room' | 'weeks'
>;

export interface SharedLessonChange
  extends Pick<
    LessonChange,
    'date' | 'lessonId' | 'kind' | 'subjectId' | 'start' | 'end' | 'room'
  > {
  /** The name of the substitute subject. */
  subjectName?: string;
  subjectColor?: string;
}
