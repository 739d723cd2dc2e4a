import { normalizeSettings } from '../normalizeSettings.ts';
import type { GradingSystem, Lesson, Subject, Task } from '../records.ts';
import { RECORD_TABLES, type RecordTableName } from '../recordTables.ts';
import { formerGradingProfile, normalizeSubjectCategory } from '../schoolConstants.ts';
import type { AppSettings } from '../settings.ts';
import { mergeForeignWeeks } from '../weekRotation.ts';

// What earlier versions and old faults left behind, put right on every load.

const GRADING_SYSTEMS: GradingSystem[] = ['deutschland', 'oberstufe', 'austria'];

/** Whether a row lies in the wrong table or lacks what makes it a record. */
export function isMisfiled(
  name: RecordTableName,
  row: { id: string },
  schoolYearIds: Set<string>,
): boolean {
  if (row.id === 'app') return true;
  if (name !== 'schoolYears' && schoolYearIds.has(row.id)) return true;
  return !(RECORD_TABLES[name].isValid as (row: object) => boolean)(row);
}

/** The subject as today's version writes it; the same object when nothing is to be done. */
export function migratedSubject(subject: Subject): Subject {
  const category = normalizeSubjectCategory(subject.category);
  const hasKnownSystem = GRADING_SYSTEMS.includes(subject.system);
  const needsProfile =
    !subject.gradingProfile && (subject.category === 'hauptfach-1zu1' || !hasKnownSystem);
  if (category === subject.category && hasKnownSystem && !needsProfile) return subject;

  const migrated = { ...subject, category };
  if (needsProfile) migrated.gradingProfile = formerGradingProfile(subject.category);
  if (hasKnownSystem) return migrated;
  // Just newer than the copy it repairs, so that every change by the pupil stays newer still.
  const updatedAt = subject.updatedAt && subject.updatedAt + 1;
  return { ...migrated, system: 'deutschland', updatedAt };
}

/** The ids of tasks that stand there twice; the newest copy stays, of equal ones the first. */
export function duplicateTaskIds(tasks: Task[]): string[] {
  const kept = new Map<string, Task>();
  const duplicates: string[] = [];
  for (const task of tasks) {
    const { title, dueDate = '', subjectId = '', schoolYearId = '' } = task;
    const key = `${title}|${dueDate}|${subjectId}|${schoolYearId}`;
    const other = kept.get(key);
    if (!other || (task.updatedAt ?? 0) > (other.updatedAt ?? 0)) {
      kept.set(key, task);
      if (other) duplicates.push(other.id);
    } else {
      duplicates.push(task.id);
    }
  }
  return duplicates;
}

/** The stored settings in today's form. */
export function repairedSettings(
  stored: AppSettings,
  lessons: Lesson[],
  endsDemo: boolean,
): AppSettings {
  const settings = normalizeSettings(stored);
  const weekRotation = mergeForeignWeeks(settings.weekRotation, lessons);
  if (weekRotation) settings.weekRotation = weekRotation;
  if (endsDemo) settings.demo = false;
  // Sharing the timetable with friends was switched on once for everybody.
  if (!settings.scheduleShareDefaultMigrated) {
    settings.shareScheduleWithFriends = true;
    settings.scheduleShareDefaultMigrated = true;
  }
  return settings;
}
