import { mergeForeignWeeks } from '../../calendar/weekRotation.ts';
import { afterRepair } from '../../model/afterRepair.ts';
import { normalizeSettings } from '../../model/normalizeSettings.ts';
import {
  GRADING_SYSTEMS,
  type Lesson,
  type SchoolYear,
  type Subject,
  type SyncedRecord,
  type Task,
} from '../../model/records.ts';
import { RECORD_TABLES, type RecordTableName } from '../../model/recordTables.ts';
import { formerGradingProfile, normalizeSubjectCategory } from '../../model/schoolConstants.ts';
import type { AppSettings } from '../../model/settings.ts';
import { answeredProfile, gradingProfileKey } from '../../subjects/gradingProfiles.ts';
import { renewedProfile, usualWeights } from '../../subjects/usualWeights.ts';

// Repairs that run on every load: of data that earlier versions stored wrongly or in an older
// format, and of records that are stored twice.

interface Duplicate {
  id: string;
  /** The id of the equal record that is kept. */
  keptId: string;
}

/** Whether a row is no valid record or is in the wrong table. "app" is the id of the settings. */
export function isMisfiled(
  name: RecordTableName,
  row: { id: string },
  schoolYearIds: Set<string>,
): boolean {
  if (row.id === 'app') return true;
  if (name !== 'schoolYears' && schoolYearIds.has(row.id)) return true;
  return !(RECORD_TABLES[name].isValid as (row: object) => boolean)(row);
}

/** The subject in the current format; the same object when nothing has to change. */
export function migratedSubject(subject: Subject): Subject {
  const category = normalizeSubjectCategory(subject.category);
  const hasKnownSystem = GRADING_SYSTEMS.includes(subject.system);
  const needsProfile =
    !subject.gradingProfile && (subject.category === 'hauptfach-1zu1' || !hasKnownSystem);
  if (category === subject.category && hasKnownSystem && !needsProfile) return subject;

  const migrated = { ...subject, category };
  if (needsProfile) migrated.gradingProfile = formerGradingProfile(subject.category);
  if (hasKnownSystem) return migrated;
  return afterRepair({ ...migrated, system: 'deutschland' });
}

/** The subject with the weights that its school has now, if the pupil has never chosen others. */
export function reweighedSubject(
  subject: Subject,
  year: SchoolYear | undefined,
  settings: AppSettings,
): Subject {
  const { system } = subject;
  const region = year?.region ?? settings.region;
  const schoolType = year?.schoolType === undefined ? settings.schoolType : year.schoolType;
  const usual = usualWeights({ region, schoolType, system });
  const answer = answeredProfile(settings.gradingConfig);
  // Other weights for all subjects were chosen for this one, too.
  const isOwnAnswer =
    answer &&
    gradingProfileKey(answer) !== gradingProfileKey(usual.profile) &&
    !renewedProfile({ system, gradingProfile: answer }, usual);
  const gradingProfile = isOwnAnswer ? null : renewedProfile(subject, usual);
  return gradingProfile ? afterRepair({ ...subject, gradingProfile }) : subject;
}

/** The duplicate tasks, such as homework that was entered on two devices. */
export function duplicateTasks(tasks: Task[]): Duplicate[] {
  return duplicates(tasks, taskKey);
}

/** The duplicate lessons of rotation weeks: two devices have copied week A to week B. */
export function duplicateLessons(lessons: Lesson[]): Duplicate[] {
  return duplicates(
    lessons.filter(({ weeks }) => weeks?.length),
    lessonKey,
  );
}

/** The stored settings in the current format. */
export function repairedSettings(
  stored: AppSettings,
  lessons: Lesson[],
  isDemoOver: boolean,
): AppSettings {
  const settings = normalizeSettings(stored);
  const weekRotation = mergeForeignWeeks(settings.weekRotation, lessons);
  if (weekRotation) settings.weekRotation = weekRotation;
  if (isDemoOver) settings.demo = false;
  // Since an update, timetables are shared by default: in older settings, this is switched on once.
  if (!settings.scheduleShareDefaultMigrated) {
    settings.shareScheduleWithFriends = true;
    settings.scheduleShareDefaultMigrated = true;
  }
  return settings;
}

/** The newest copy is kept, or the first if several are equally new. */
function duplicates<T extends SyncedRecord>(records: T[], keyOf: (record: T) => string) {
  return [...Map.groupBy(records, keyOf).values()].flatMap((copies): Duplicate[] => {
    if (copies.length === 1) return [];
    const [kept, ...others] = copies.sort((a, b) => (b.updatedAt ?? 0) - (a.updatedAt ?? 0));
    return others.map(({ id }) => ({ id, keptId: kept.id }));
  });
}

function lessonKey({ subjectId, schoolYearId, upperPeriod, ...lesson }: Lesson): string {
  const { weekday, start, end, room, weeks = [] } = lesson;
  return [
    subjectId,
    schoolYearId,
    upperPeriod,
    weekday,
    start,
    end,
    room,
    ...weeks.toSorted(),
  ].join('|');
}

function taskKey(task: Task): string {
  const { title, kind, dueDate, subjectId, schoolYearId, description, shared } = task;
  const topicIds = task.studyChecklist?.map(({ id }) => id) ?? [];
  const parts = [
    title,
    kind,
    dueDate,
    subjectId,
    schoolYearId,
    description,
    Boolean(shared),
    ...topicIds,
  ];
  return parts.join('|');
}
