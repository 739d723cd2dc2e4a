import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import { countingChange } from '../../calendar/dayTimeline.ts';
import { db } from '../../clients/database.ts';
import type { Lesson, LessonChange } from '../../model/records.ts';
import { idsOf } from '../../sync/tombstones.ts';
import { splitLessonsForUpperPeriods } from '../../years/schoolPeriods.ts';
import { startYearOf } from '../../years/schoolYears.ts';
import { changeRecords, updateRecord } from '../core/changeRecords.ts';
import { activeView } from '../core/lists.ts';
import { reactions } from '../core/reactions.ts';
import { getState } from '../core/state.ts';
import { schoolYearIdFor, upperPeriodFor } from '../core/storedRecords.ts';
import type { NewUndoEntry } from '../core/undo.ts';

export const lessonActions = {
  async addLesson(input: Omit<Lesson, 'id'>): Promise<Lesson> {
    const { lessons } = await changeRecords(['lessons', 'subjects'], async () => {
      const schoolYearId = await schoolYearIdFor(input);
      const upperPeriod = input.upperPeriod ?? (await upperPeriodFor(schoolYearId));
      return {
        add: { lessons: [{ ...input, id: newId(), schoolYearId, upperPeriod }] },
        reactions: ['republishTimetable'],
      };
    });
    return lessons[0];
  },

  updateLesson: (id: string, patch: Partial<Lesson>) =>
    updateRecord('lessons', id, patch, () => ({ reactions: ['republishTimetable'] })),

  async deleteLesson(id: string): Promise<void> {
    await changeRecords(['lessons', 'lessonChanges'], async () => {
      const lesson = await db.lessons.get(id);
      if (!lesson) return null;
      const lessonChanges = await db.lessonChanges.where({ lessonId: id }).toArray();
      return {
        remove: { lessons: [id], lessonChanges: idsOf(lessonChanges) },
        undo: deletionEntry('Stunde gelöscht', id, [lesson], lessonChanges),
        reactions: ['republishTimetable'],
      };
    });
  },

  /** Publishes or withdraws the copy of the timetable that friends can load. */
  async setShareScheduleWithFriends(shareScheduleWithFriends: boolean): Promise<void> {
    await getState().setSettings({ shareScheduleWithFriends });
    reactions.republishTimetable();
  },

  /**
   * Gives each year of the upper school a timetable of its own; returns how many lessons were
   * copied for the second year.
   */
  async splitUpperSchedule(): Promise<number> {
    const { schoolYear } = activeView();
    if (!schoolYear?.oberstufe) return 0;
    const secondYearStart = new Date(startYearOf(schoolYear.startDate) + 1, 7, 1).getTime();
    const { result: copies = 0 } = await changeRecords(['lessons', 'lessonChanges'], async () => {
      const lessons = await db.lessons.where({ schoolYearId: schoolYear.id }).toArray();
      const { fuerZwoelf, fuerDreizehn } = splitLessonsForUpperPeriods(lessons, newId);
      if (fuerDreizehn.length === 0) return null;
      const copyIds = new Map(fuerZwoelf.map(({ id }, index) => [id, fuerDreizehn[index].id]));
      const changes = await db.lessonChanges
        .where('lessonId')
        .anyOf([...copyIds.keys()])
        .toArray();
      const lessonChanges = changes
        .filter(({ date }) => date >= secondYearStart)
        .map((change) => ({ ...change, lessonId: copyIds.get(change.lessonId) as string }));
      return {
        put: { lessons: [...fuerZwoelf, ...fuerDreizehn], lessonChanges },
        reactions: ['republishTimetable'],
        result: fuerDreizehn.length,
      };
    });
    return copies;
  },

  /** Stores the change of a lesson on one day; replaces the lesson's earlier change of that day. */
  async setLessonChange(
    input: Omit<LessonChange, 'id' | 'createdAt'> & Partial<LessonChange>,
  ): Promise<LessonChange> {
    const { lessonId, date } = input;
    const { lessonChanges } = await changeRecords(['lessonChanges', 'lessons'], async () => {
      const existing = countingChange(await db.lessonChanges.where({ date, lessonId }).toArray());
      const lesson = await db.lessons.get(lessonId);
      const change: LessonChange = {
        ...input,
        id: existing?.id ?? input.id ?? newId(),
        schoolYearId: input.schoolYearId ?? lesson?.schoolYearId,
        createdAt: existing?.createdAt ?? now(),
        updatedAt: existing?.updatedAt,
      };
      return { put: { lessonChanges: [change] }, reactions: ['republishTimetable'] };
    });
    return lessonChanges[0];
  },

  async clearLessonChange(lessonId: string, date: number): Promise<void> {
    await changeRecords(['lessonChanges'], async () => {
      const changes = await db.lessonChanges.where({ date, lessonId }).toArray();
      if (changes.length === 0) return null;
      return {
        remove: { lessonChanges: idsOf(changes) },
        undo: deletionEntry('Änderung einer Stunde zurückgenommen', lessonId, [], changes),
        reactions: ['republishTimetable'],
      };
    });
  },
};

function deletionEntry(
  label: string,
  lessonId: string,
  lessons: Lesson[],
  lessonChanges: LessonChange[],
): NewUndoEntry {
  return {
    entityType: 'settings',
    entityId: lessonId,
    action: 'deleted',
    label,
    inverse: {
      kind: 'restore-timetable',
      ...{ lessons, lessonChanges },
      ...{ addedLessons: [], addedSubjects: [], settingsPatch: {} },
    },
  };
}
