/*
 * Builds complete records from the loosely typed entries of a backup file. A missing essential,
 * such as a title or a known subject, makes a reader return null, while other unusable fields fall
 * back to a default, null or undefined. `places` holds what entries refer to: the year ids have to
 * be complete before ids and years are resolved, and subjects have to be entered before the
 * records that look them up with `subjectOf`. The readers only consult `places` and never fill it,
 * so the caller has to enter each result before reading what depends on it.
 */
import { now } from '#/data/base/clock.ts';
import { parseHexColor } from '#/data/base/colors.ts';
import { type Fields, isRecord } from '#/data/base/isRecord.ts';
import { newId } from '#/data/base/newId.ts';
import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { AbschlussSettings } from '#/data/model/abschlussSettings.ts';
import type {
  Absence,
  Grade,
  GradingProfile,
  GradingSystem,
  Lesson,
  MissedLesson,
  Region,
  SchoolPeriod,
  SchoolYear,
  StudyChecklistItem,
  Subject,
  SubjectNote,
  Task,
  TaskKind,
  Tendency,
  Term,
} from '#/data/model/records.ts';
import type { BackupTable } from '#/data/model/recordTables.ts';
import {
  ABSENCE_KINDS,
  ABSENCE_STATUS_LABELS,
  isSchoolType,
  normalizeSubjectCategory,
  SUBJECT_NOTE_COLORS,
  SUBJECT_NOTE_TITLE_MAX,
} from '#/data/model/schoolConstants.ts';
import { normalizeGradingSystem } from '#/data/subjects/gradeScales.ts';
import { cohortLabel, startYearOf } from '#/data/years/schoolYears.ts';
import {
  checkedFields,
  isFlag,
  isListOf,
  isNumber,
  isOneOf,
  isRecordOf,
  isText,
  readBoolean,
  readClockTime,
  readKey,
  readNumber,
  readString,
  readTimestamp,
  validTime,
} from './valueReaders.ts';

/**
 * One reader for each list of a backup file; it returns null for an entry that makes no record.
 * What the pupil edits gets a new `updatedAt` from the database.
 */

/** What the records of a file belong to. */
export interface BackupPlaces {
  /**
   * The ids of the years that exist. They serve twice: `readYearId` accepts no other year from an
   * entry, and `readId` refuses them as ids of other records.
   */
  yearIds: Set<string>;
  /** The year of the records that name none. */
  defaultYearId: string;
  /** By their id in the file. */
  subjects: Map<string, Subject>;
  /** Under which id each record is stored that was read so far, by its list and id in the file. */
  ids: Map<string, string>;
}

/**
 * The list keeps equal ids apart: 7 gives "decks|7" in one list and "grades|7" in another. The
 * number 7 and the text "7" share a key.
 */
export function placeKey(list: BackupTable, id: unknown): string {
  return `${list}|${id}`;
}

const DEFAULT_SUBJECT_COLOR = '#6366f1';
const TERMS: Term[] = [1, 2, 3, 4];
/**
 * 366 days, so that an absence may span a whole leap year.
 */
const LONGEST_ABSENCE_MS = 366 * 24 * 60 * 60 * 1000;

/**
 * Has no null result: even an empty entry becomes a year, named "???" and starting now, because
 * `readTimestamp` falls back to the current time.
 */
export function readBackupSchoolYear(entry: Fields): SchoolYear {
  const startDate = readTimestamp(entry.startDate);
  const createdAt = readTimestamp(entry.createdAt);
  const oberstufe = entry.oberstufe === true;
  const id = readString(entry.id);
  const { schoolId, schoolType, oberstufeJahrgaenge: levels, abitur, abschluss } = entry;

  // A blank cohort is derived from the start date and `oberstufe`. The pair of levels needs
  // exactly two items, each with its own fallback: ["11", null] becomes [11, 13], while a list of
  // three is dropped whole. A `gradeLevel` of 0 and an `oberstufe` of false are stored as
  // undefined.
  return {
    // With the id of the settings, the year would be removed as misfiled.
    id: id && id !== 'app' ? id : newId(),
    name: readString(entry.name, '???'),
    startDate,
    endDate: optionalTime(entry.endDate),
    active: readBoolean(entry.active, false),
    createdAt,
    updatedAt: optionalTime(entry.updatedAt) ?? createdAt,
    cohort: readString(entry.cohort) ?? cohortLabel(startYearOf(startDate), oberstufe),
    archived: readBoolean(entry.archived, false),
    schoolId: isText(schoolId) ? schoolId : null,
    schoolType: isSchoolType(schoolType) ? schoolType : null,
    region: isRegion(entry.region) ? entry.region : null,
    oberstufe: oberstufe || undefined,
    oberstufeJahrgaenge:
      Array.isArray(levels) && levels.length === 2
        ? [readNumber(levels[0], 12), readNumber(levels[1], 13)]
        : undefined,
    gradeLevel: readNumber(entry.gradeLevel) || undefined,
    fachrichtung: readString(entry.fachrichtung),
    abitur: isRecord(abitur) ? readAbitur(abitur) : undefined,
    abschluss: isRecord(abschluss) ? readAbschluss(abschluss) : undefined,
  };
}

/**
 * Takes no `places`: the year's id only has to be a text that is not blank, and is not compared
 * with the known years.
 */
export function readBackupSchoolPeriod(entry: Fields): SchoolPeriod | null {
  const schoolYearId = readString(entry.schoolYearId);
  const { kind, schoolId } = entry;
  if (!schoolYearId || !isPeriodKind(kind)) return null;

  const createdAt = readTimestamp(entry.createdAt);
  // `schoolId` stays absent if the entry has no such key, but becomes null if the key is there
  // without a text. So "not stated" and "no school" remain distinct.
  return {
    id: readString(entry.id) ?? newId(),
    schoolYearId,
    kind,
    gradeLevel: readNumber(entry.gradeLevel) || null,
    cohort: readString(entry.cohort, ''),
    archived: readBoolean(entry.archived),
    createdAt,
    updatedAt: optionalTime(entry.updatedAt) ?? createdAt,
    ...('schoolId' in entry && { schoolId: isText(schoolId) ? schoolId : null }),
  };
}

export function readBackupSubject(entry: Fields, places: BackupPlaces): Subject | null {
  const name = readString(entry.name);
  if (!name) return null;
  const category = normalizeSubjectCategory(readKey(entry.category));
  const system = readGradingSystem(entry.system);

  // With the system 'deutschland' a subject always gets a profile; with any other it keeps only a
  // valid stored one. `readGradingProfile` receives the system and category as stored too, because
  // it recognises older forms by values that normalizing may have replaced. A missing short name
  // is cut from the name: "Mathe" gives "Ma".
  return {
    id: readId(entry, places),
    name,
    short: readString(entry.short) ?? name.slice(0, 2),
    color: parseHexColor(readString(entry.color, '')) ?? DEFAULT_SUBJECT_COLOR,
    icon: readKey(entry.icon),
    category,
    system,
    gradingProfile:
      system === 'deutschland'
        ? readGradingProfile(entry.gradingProfile, category, entry.system, entry.category)
        : storedProfile(entry.gradingProfile),
    leistungsfach: readBoolean(entry.leistungsfach),
    teacher: optionalText(entry.teacher),
    room: optionalText(entry.room),
    targetAverage: optionalNumber(entry.targetAverage),
    isCustom: readBoolean(entry.isCustom),
    position: optionalNumber(entry.position),
    ...readFocusGoal(entry),
    createdAt: readTimestamp(entry.createdAt),
    schoolYearId: readYearId(entry, places),
  };
}

export function readBackupGrade(entry: Fields, places: BackupPlaces): Grade | null {
  const subject = subjectOf(entry, places);
  // A grade has no meaning without its subject, so it is dropped instead of stored with a dangling
  // link.
  if (!subject) return null;
  // Only a positive number is kept: 1.5 stays, while 0, -2 and the text "2" all end as undefined.
  const weightMultiplier = optionalNumber(entry.weightMultiplier) ?? 0;

  // `readNumber` also takes text, so a value of "2,5" becomes 2.5. A missing value becomes 0 and a
  // missing weight 1, but a stored weight of 0 stays 0.
  return {
    id: readId(entry, places),
    subjectId: subject.id,
    value: readNumber(entry.value, 0),
    kind: readGradeKind(entry.kind),
    title: optionalText(entry.title),
    date: readTimestamp(entry.date),
    weight: readNumber(entry.weight, 1),
    weightMultiplier: weightMultiplier > 0 ? weightMultiplier : undefined,
    isPending: readBoolean(entry.isPending, false),
    tendency: isTendency(entry.tendency) ? entry.tendency : undefined,
    term: readTerm(entry.term),
    ...readStudyPlan(entry),
    ...readFocusGoal(entry),
    createdAt: optionalTime(entry.createdAt),
    schoolYearId: readYearId(entry, places, subject),
  };
}

export function readBackupTask(entry: Fields, places: BackupPlaces): Task | null {
  const title = readString(entry.title);
  if (!title) return null;
  const subject = subjectOf(entry, places);
  // Read as a number first, so the text "3" counts as 3. Whatever is neither 1 nor 3 ends as 2, a
  // stored 5 for example.
  const priority = readNumber(entry.priority, 2);
  const { sharedFrom } = entry;

  // The subject is optional here: a task whose subject is unknown is kept without one and gets its
  // own year or the default one.
  return {
    id: readId(entry, places),
    title,
    description: optionalText(entry.description),
    subjectId: subject?.id,
    kind: readTaskKind(entry.kind),
    dueDate: optionalTime(entry.dueDate),
    reminder: optionalTime(entry.reminder),
    done: readBoolean(entry.done, false),
    doneAt: optionalTime(entry.doneAt),
    priority: priority === 1 || priority === 3 ? priority : 2,
    ...readStudyPlan(entry),
    shared: readBoolean(entry.shared),
    sharedGroupId: readString(entry.sharedGroupId),
    sharedFrom: Array.isArray(sharedFrom) ? sharedFrom.filter(isText) : undefined,
    appleReminderId: readString(entry.appleReminderId),
    createdAt: readTimestamp(entry.createdAt),
    schoolYearId: readYearId(entry, places, subject),
  };
}

export function readBackupLesson(entry: Fields, places: BackupPlaces): Lesson | null {
  const subject = subjectOf(entry, places);
  if (!subject) return null;
  // Items that are not text are dropped. If none remain, `weeks` is stored as undefined, not as an
  // empty list.
  const weeks = Array.isArray(entry.weeks) ? entry.weeks.filter(isText) : [];
  const { upperPeriod } = entry;

  return {
    id: readId(entry, places),
    subjectId: subject.id,
    weekday: readWeekday(entry.weekday),
    start: readClockTime(entry.start, '08:00'),
    end: readClockTime(entry.end, '08:45'),
    room: optionalText(entry.room),
    weeks: weeks.length > 0 ? weeks : undefined,
    upperPeriod: upperPeriod === 'upper-12' || upperPeriod === 'upper-13' ? upperPeriod : undefined,
    schoolYearId: readYearId(entry, places, subject),
  };
}

export function readBackupAbsence(entry: Fields, places: BackupPlaces): Absence | null {
  // Taken as milliseconds, without the scaling of seconds or the fallback to now that
  // `readTimestamp` has. An absence without a usable start is rejected, not moved to today.
  const startDate = validTime(readNumber(entry.startDate));
  if (startDate === undefined) return null;
  // Without an end the absence lasts for its first day only. An end before the start or too far
  // after it is likewise replaced by the start, so the entry survives with a shorter span.
  const endDate = readNumber(entry.endDate, startDate);
  // The days of an absence are counted one by one, so there must not be too many.
  const isPossible = endDate >= startDate && endDate - startDate <= LONGEST_ABSENCE_MS;
  const missed = Array.isArray(entry.missed) ? entry.missed.filter(isRecord) : [];
  const { status } = entry;

  // A missed lesson with an unknown subject is dropped alone: `?? []` turns its null into nothing
  // for `flatMap`, and the absence stays. A scope other than 'lessons' counts as 'day', and an
  // unknown kind or status gets its default.
  return {
    id: readId(entry, places),
    createdAt: validTime(readNumber(entry.createdAt)) ?? now(),
    startDate,
    endDate: isPossible ? endDate : startDate,
    scope: entry.scope === 'lessons' ? 'lessons' : 'day',
    missed: missed.flatMap((lesson) => readMissedLesson(lesson, places, startDate) ?? []),
    kind: ABSENCE_KINDS.find(({ id }) => id === entry.kind)?.id ?? 'sonstiges',
    status: isAbsenceStatus(status) ? status : 'offen',
    excuseDueDate: validTime(readNumber(entry.excuseDueDate)),
    note: isText(entry.note) && entry.note.trim() ? entry.note : undefined,
    schoolYearId: readYearId(entry, places),
    term: readTerm(entry.term),
  };
}

export function readBackupSubjectNote(entry: Fields, places: BackupPlaces): SubjectNote | null {
  const subject = subjectOf(entry, places);
  // Trimmed again after the cut, because the cut may fall right behind a blank.
  const title = readString(entry.title, '').slice(0, SUBJECT_NOTE_TITLE_MAX).trim();
  if (!subject || !title) return null;

  // A colour that is not on the list is replaced by the first one.
  return {
    id: readId(entry, places),
    subjectId: subject.id,
    title,
    body: readString(entry.body),
    color: SUBJECT_NOTE_COLORS.find((color) => color === entry.color) ?? SUBJECT_NOTE_COLORS[0],
    createdAt: validTime(readNumber(entry.createdAt)) ?? now(),
  };
}

function readGradingSystem(value: unknown): GradingSystem {
  return normalizeGradingSystem(value);
}

/** How a subject counts, also one that was stored before it had a profile of its own. */
function readGradingProfile(
  profile: unknown,
  category: string,
  storedSystem: unknown,
  storedCategory: unknown,
): GradingProfile {
  // A valid profile wins over anything the older system and category say.
  const stored = storedProfile(profile);
  if (stored) return stored;
  // Has to come before the next test: such a category in a 'bayern' subject would otherwise get
  // the weights 2 to 1 if it was normalized to 'hauptfach'.
  if (storedCategory === 'hauptfach-1zu1') {
    return { mode: 'written-and-other', writtenWeight: 1, otherWeight: 1 };
  }
  // Mixes both forms on purpose: the system as stored, but the category after normalizing.
  if (storedSystem === 'bayern' && category === 'hauptfach') {
    return { mode: 'written-and-other', writtenWeight: 2, otherWeight: 1 };
  }
  return { mode: 'all-equal' };
}

/** Any text, since pupils have kinds of their own. */
function readGradeKind(value: unknown): string {
  // Blank text and names that every object has, such as "constructor", also end as 'sonstige'.
  return readKey(value) ?? 'sonstige';
}

function readTaskKind(value: unknown): TaskKind {
  // The cast checks nothing: any usable key passes, also one outside `TaskKind`.
  return (readKey(value) ?? 'todo') as TaskKind;
}

function readWeekday(value: unknown): number {
  // Rounded, then held between 0 and 6: 2.6 gives 3, 9 gives 6 and -1 gives 0. Without a number
  // the result is 1.
  return Math.min(6, Math.max(0, Math.round(readNumber(value, 1))));
}

export function isRegion(value: unknown): value is Region {
  // The subdivision may be missing, but if present it has to be a text.
  if (!isRecord(value) || !isOneOf('DE', 'AT', 'CH')(value.country)) return false;
  return value.subdivision === undefined || isText(value.subdivision);
}

/** The profile of today's form, if it is one. */
export function storedProfile(profile: unknown): GradingProfile | undefined {
  if (!isRecord(profile)) return undefined;
  const { mode, writtenWeight, otherWeight } = profile;
  if (mode === 'all-equal') return { mode };
  // Both weights have to be positive numbers. A weight of 0 or the text "2" makes the whole
  // profile undefined, so that the caller can choose another. The result is built anew and carries
  // no other fields of the stored object.
  const isWeighted = mode === 'written-and-other' && isPositive(writtenWeight);
  return isWeighted && isPositive(otherWeight) ? { mode, writtenWeight, otherWeight } : undefined;
}

function readAbitur(stored: Fields): Partial<AbiturSettings> {
  // One wrong item fails the whole list: ["a", 3] is left out entirely, not shortened to ["a"].
  const isIdList = isListOf(isText);
  const isPointsById = isRecordOf(isNumber);
  return checkedFields<AbiturSettings>(stored, {
    examSubjectIds: isIdList,
    examPoints: isPointsById,
    examOralPoints: isPointsById,
    examDates: isPointsById,
    examDatesPromptDismissed: isFlag,
    bllEnabled: isFlag,
    bllPoints: isNumber,
    fullSubjectIds: isIdList,
    struckKeys: isIdList,
    targetGrade: isNumber,
    oralExamSubjectIds: isIdList,
    examSubjectsDeferred: isFlag,
  });
}

function readAbschluss(stored: Fields): AbschlussSettings {
  const checked = checkedFields<AbschlussSettings>(stored, {
    gruppe: isText,
    examSubjectIds: isListOf(isText),
    written: isRecordOf(isNumber),
    oral: isRecordOf(isNumber),
    countedSubjectIds: isListOf(isText),
  });
  // The defaults come first, so each checked field replaces its own. `countedSubjectIds` has no
  // default and stays absent if it is missing or invalid.
  return { gruppe: 'I', examSubjectIds: [], written: {}, oral: {}, ...checked };
}

function readStudyPlan(entry: Fields): Pick<Task, 'studyDeadline' | 'studyChecklist'> {
  const { studyChecklist: items } = entry;
  // An empty checklist stays an empty list; only a value that is no list becomes undefined.
  return {
    studyDeadline: optionalTime(entry.studyDeadline),
    studyChecklist: Array.isArray(items)
      ? items.filter(isRecord).flatMap((item) => readChecklistItem(item) ?? [])
      : undefined,
  };
}

function readChecklistItem(item: Fields): StudyChecklistItem | null {
  const label = readString(item.label);
  if (!label) return null;
  const { status } = item;
  // A missing or unknown status counts as 'red', so a damaged item never appears further along
  // than the file says.
  const isKnown = status === 'yellow' || status === 'green';
  return { id: readString(item.id) ?? newId(), label, status: isKnown ? status : 'red' };
}

function readFocusGoal(
  entry: Fields,
): Pick<Subject, 'focusGoalMinutes' | 'focusDeadline' | 'focusGoalStart'> {
  // Spread into subjects and grades alike. A goal of 0 minutes is kept, because only the type is
  // tested.
  return {
    focusGoalMinutes: optionalNumber(entry.focusGoalMinutes),
    focusDeadline: optionalTime(entry.focusDeadline),
    focusGoalStart: optionalTime(entry.focusGoalStart),
  };
}

function readMissedLesson(lesson: Fields, places: BackupPlaces, day: number): MissedLesson | null {
  const subject = subjectOf(lesson, places);
  if (!subject) return null;
  // A lesson without a usable date falls on `day`, the first day of its absence.
  return {
    date: validTime(readNumber(lesson.date)) ?? day,
    subjectId: subject.id,
    start: readClockTime(lesson.start, '08:00'),
    end: readClockTime(lesson.end, '08:45'),
  };
}

/** A record with the id of a school year would be taken for one. */
export function readId(entry: Fields, { yearIds }: BackupPlaces): string {
  // `readKey` trims the id and refuses names that every object has. A replaced id no longer
  // matches the file, so links to the record can be resolved only through the map in `places`.
  const id = readKey(entry.id);
  return id && id !== 'app' && !yearIds.has(id) ? id : newId();
}

/** A year that exists: in any other, nobody would find the record. */
export function readYearId(entry: Fields, places: BackupPlaces, subject?: Subject): string {
  // The entry's own year comes first, then that of its subject, then the default. With the years A
  // and B, an entry that names C and has a subject in B lands in B.
  const id = readString(entry.schoolYearId, '');
  return places.yearIds.has(id) ? id : (subject?.schoolYearId ?? places.defaultYearId);
}

export function subjectOf(entry: Fields, { subjects }: BackupPlaces): Subject | undefined {
  return subjects.get(readString(entry.subjectId, ''));
}

function optionalTime(value: unknown): number | undefined {
  // Only null and undefined count as no time. Any other unreadable value, such as "soon", becomes
  // the current time through `readTimestamp`.
  return value == null ? undefined : readTimestamp(value);
}

function optionalNumber(value: unknown): number | undefined {
  // Unlike `readNumber` it does not parse text: "3" gives undefined.
  return isNumber(value) ? value : undefined;
}

/** As it is in the file, blanks included. */
function optionalText(value: unknown): string | undefined {
  return isText(value) ? value : undefined;
}

function isPositive(value: unknown): value is number {
  return isNumber(value) && value > 0;
}

function readTerm(value: unknown): Term | undefined {
  // Text is parsed before the comparison: "2" gives 2, while 5 and 2.5 match no term and give
  // undefined.
  return TERMS.find((term) => term === readNumber(value));
}

function isTendency(value: unknown): value is Tendency {
  return value === '+' || value === '-';
}

function isPeriodKind(value: unknown): value is SchoolPeriod['kind'] {
  return value === 'regular' || value === 'upper-12' || value === 'upper-13';
}

function isAbsenceStatus(value: unknown): value is Absence['status'] {
  // Looks at own keys only, as `in` would also accept inherited names such as "toString".
  return isText(value) && Object.hasOwn(ABSENCE_STATUS_LABELS, value);
}
