import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import { countingChange } from '../../calendar/dayTimeline.ts';
import { db } from '../../clients/database.ts';
import { changedSettings } from '../../model/normalizeSettings.ts';
import type { Lesson, LessonChange } from '../../model/records.ts';
import type { SchedulePayload } from '../../model/schedulePayload.ts';
import { upperPeriodForTerm } from '../../model/terms.ts';
import { splitLessonsForUpperPeriods } from '../../years/schoolPeriods.ts';
import { changeRecords, updateRecord } from '../core/changeRecords.ts';
import { activeView } from '../core/lists.ts';
import { react } from '../core/reactions.ts';
import {
  activeLessons,
  activeSubjects,
  schoolYearIdFor,
  storedSettings,
} from '../core/storedRecords.ts';
import type { GetState, SetState, TimetableWrite } from '../core/types.ts';
import { planScheduleImport, type ScheduleImportResult } from './scheduleImport.ts';
import { withoutRotation } from './weekRotationActions.ts';

export type LessonActions = ReturnType<typeof createLessonActions>;

export function createLessonActions(set: SetState, get: GetState) {
  /** In an upper school whose timetable was split, a lesson runs in one of the two years. */
  async function upperPeriodFor(schoolYearId: string | undefined): Promise<Lesson['upperPeriod']> {
    const { schoolYears, activeTerm } = get();
    if (!schoolYearId || !schoolYears.find(({ id }) => id === schoolYearId)?.oberstufe) {
      return undefined;
    }
    const lessons = await db.lessons.where({ schoolYearId }).toArray();
    const isSplit = lessons.some(({ upperPeriod }) => upperPeriod);
    return isSplit ? upperPeriodForTerm(activeTerm) : undefined;
  }

  return {
    async addLesson(input: Omit<Lesson, 'id'>): Promise<Lesson> {
      const { lessons } = await changeRecords(set, get, ['lessons', 'subjects'], async () => {
        const schoolYearId = await schoolYearIdFor(input, get);
        const upperPeriod = input.upperPeriod ?? (await upperPeriodFor(schoolYearId));
        return {
          add: { lessons: [{ ...input, id: newId(), schoolYearId, upperPeriod }] },
          reactions: ['republishSchedule'],
        };
      });
      return lessons[0];
    },

    updateLesson(id: string, patch: Partial<Lesson>): Promise<void> {
      return updateRecord(set, get, 'lessons', id, patch, ['republishSchedule']);
    },

    async deleteLesson(id: string): Promise<void> {
      await changeRecords(set, get, ['lessons', 'lessonChanges'], async () => ({
        remove: {
          lessons: [id],
          lessonChanges: await db.lessonChanges.where({ lessonId: id }).primaryKeys(),
        },
        reactions: ['republishSchedule'],
      }));
    },

    /** All or nothing: after a failure the old timetable is still there. */
    async writeTimetable({ add, update, removeIds, weekRotation }: TimetableWrite): Promise<void> {
      await changeRecords(set, get, ['lessons', 'lessonChanges'], async () => {
        const schoolYearId = get().activeSchoolYearId ?? undefined;
        const upperPeriod = await upperPeriodFor(schoolYearId);
        const stored = await db.lessons.bulkGet(update.map(({ id }) => id));
        const settings = await storedSettings();
        // The other year of a split upper school would bring the weeks back at the next start.
        const others = (await activeLessons(get)).filter(({ id }) => !removeIds.includes(id));
        const firstWeekId = settings.weekRotation?.weeks[0]?.id;
        const { put = [], removedIds = [] } =
          weekRotation === null && firstWeekId ? withoutRotation(others, firstWeekId) : {};
        const goneIds = [...removeIds, ...removedIds];
        const changeIds = await db.lessonChanges.where('lessonId').anyOf(goneIds).primaryKeys();
        const updated = stored.flatMap((lesson, index) =>
          lesson ? { ...lesson, ...update[index] } : [],
        );
        return {
          add: {
            lessons: add.map((lesson) => ({ ...lesson, id: newId(), schoolYearId, upperPeriod })),
          },
          put: { lessons: [...put, ...updated] },
          remove: { lessons: goneIds, lessonChanges: changeIds },
          settings:
            weekRotation === undefined
              ? undefined
              : changedSettings(settings, { weekRotation: weekRotation ?? undefined }),
          reactions: ['republishSchedule'],
        };
      });
    },

    /** Publishes or withdraws the copy of the timetable that friends can load. */
    async setShareScheduleWithFriends(shareScheduleWithFriends: boolean): Promise<void> {
      await get().setSettings({ shareScheduleWithFriends });
      react('republishSchedule');
    },

    /**
     * Gives each year of the upper school a timetable of its own; answers how many lessons were
     * copied for the second one.
     */
    async splitUpperSchedule(): Promise<number> {
      const { schoolYear } = activeView(get());
      if (!schoolYear?.oberstufe) return 0;
      let copies = 0;
      await changeRecords(set, get, ['lessons'], async () => {
        const lessons = await db.lessons.where({ schoolYearId: schoolYear.id }).toArray();
        const { fuerZwoelf, fuerDreizehn } = splitLessonsForUpperPeriods(lessons, newId);
        copies = fuerDreizehn.length;
        if (copies === 0) return null;
        return {
          put: { lessons: [...fuerZwoelf, ...fuerDreizehn] },
          reactions: ['republishSchedule'],
        };
      });
      return copies;
    },

    /** With "replace" the year's lessons make way; otherwise the new ones join them. */
    async importSharedSchedule(
      payload: SchedulePayload,
      mode: 'replace' | 'append',
    ): Promise<ScheduleImportResult> {
      const { schoolYear: year } = activeView(get());
      if (!year) throw new Error('Kein aktives Schuljahr – leg erst eines an.');

      const result = { subjectsAdded: 0, subjectsMatched: 0, lessonsAdded: 0, lessonsReplaced: 0 };
      await changeRecords(set, get, ['subjects', 'lessons'], async () => {
        const settings = await storedSettings();
        const subjects = await activeSubjects(get);
        const lessons = await db.lessons.toArray();
        const target = { year, subjects, lessons, settings };
        const plan = planScheduleImport(payload, mode === 'replace', target);
        const { weekRotation } = plan;
        Object.assign(result, plan.result);
        return {
          put: { subjects: plan.subjects, lessons: plan.lessons },
          remove: { lessons: plan.removedLessonIds },
          settings: weekRotation && changedSettings(settings, { weekRotation }),
          reactions: ['republishSchedule'],
        };
      });
      return result;
    },

    /** Notes what happens to one lesson on one day; there is at most one such change. */
    async setLessonChange(
      input: Omit<LessonChange, 'id' | 'createdAt'> & Partial<LessonChange>,
    ): Promise<LessonChange> {
      const { lessonId, date } = input;
      const { lessonChanges } = await changeRecords(
        set,
        get,
        ['lessonChanges', 'lessons'],
        async () => {
          const existing = countingChange(
            await db.lessonChanges.where({ date, lessonId }).toArray(),
          );
          const lesson = await db.lessons.get(lessonId);
          const change: LessonChange = {
            ...input,
            id: existing?.id ?? input.id ?? newId(),
            schoolYearId: input.schoolYearId ?? lesson?.schoolYearId,
            createdAt: existing?.createdAt ?? now(),
            updatedAt: existing?.updatedAt,
          };
          return { put: { lessonChanges: [change] }, reactions: ['republishSchedule'] };
        },
      );
      return lessonChanges[0];
    },

    async clearLessonChange(lessonId: string, date: number): Promise<void> {
      await changeRecords(set, get, ['lessonChanges'], async () => {
        const ids = await db.lessonChanges.where({ date, lessonId }).primaryKeys();
        if (ids.length === 0) return null;
        return { remove: { lessonChanges: ids }, reactions: ['republishSchedule'] };
      });
    },
  };
}
