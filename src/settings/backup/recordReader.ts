import * as v from 'valibot';
import { type Fields, isRecord } from '#/data/base/isRecord.ts';
import { newId } from '#/data/base/newId.ts';
import { readString } from '#/data/base/valueReaders.ts';
import { RECORD_SCHEMAS } from '#/data/model/recordSchemas.ts';
import type { GradingProfile, Subject } from '#/data/model/records.ts';
import type { BackupTable, RecordTypes } from '#/data/model/recordTables.ts';
import { formerGradingProfile } from '#/data/model/schoolConstants.ts';

/** The years, subjects and other records that the records of a file can refer to. */
export interface BackupPlaces {
  yearIds: Set<string>;
  /** The year for records that have neither a year nor a subject in the file. */
  defaultYearId: string;
  /** The subjects by their id in the file. */
  subjects: Map<string, Subject>;
  /** The stored ids of the records read so far, by their `placeKey`. */
  storedIds: Map<string, string>;
}

/** The list that each of these fields refers to. */
const LINKS: Record<string, BackupTable> = {
  lessonId: 'lessons',
  gradeId: 'grades',
  folderId: 'deckFolders',
  deckId: 'decks',
  topicId: 'cardTopics',
};

/** Returns null for an invalid entry, such as a grade whose subject is not in the file. */
export function readRecord<Name extends BackupTable>(
  name: Name,
  entry: Fields,
  places: BackupPlaces,
): RecordTypes[Name] | null {
  const schema = RECORD_SCHEMAS[name];
  const subject = 'subjectId' in schema.entries ? subjectOf(entry, places) : undefined;
  const linked: Fields = {
    ...entry,
    id: readId(entry, places),
    subjectId: subject?.id,
    schoolYearId: readYearId(entry, places, subject),
  };
  for (const [field, list] of Object.entries(LINKS)) {
    if (field in schema.entries) linked[field] = places.storedIds.get(placeKey(list, entry[field]));
  }
  if (name === 'absences' && Array.isArray(entry.missed)) {
    linked.missed = entry.missed
      .filter(isRecord)
      .map((lesson) => ({ ...lesson, subjectId: subjectOf(lesson, places)?.id }));
  }

  const { success, output } = v.safeParse(schema, linked);
  if (!success) return null;
  if (entry.id != null) places.storedIds.set(placeKey(name, entry.id), linked.id as string);
  return output as RecordTypes[Name];
}

export function readSubject(entry: Fields, places: BackupPlaces): Subject | null {
  const subject = readRecord('subjects', entry, places);
  if (!subject) return null;
  subject.short ??= subject.name.slice(0, 2);
  if (subject.system === 'deutschland') subject.gradingProfile ??= formerProfile(entry);
  places.subjects.set(readString(entry.id) ?? subject.id, subject);
  return subject;
}

/** The weighting of a subject from a version in which subjects had no grading profile. */
function formerProfile({ system, category }: Fields): GradingProfile {
  const isWeighted = system === 'bayern' || category === 'hauptfach-1zu1';
  return isWeighted ? formerGradingProfile(category) : { mode: 'all-equal' };
}

function placeKey(list: BackupTable, id: unknown): string {
  return `${list}|${typeof id === 'object' ? JSON.stringify(id) : id}`;
}

function readId(entry: Fields, { yearIds }: BackupPlaces): string {
  const id = readString(entry.id, '');
  // `load` deletes records with the id of the settings or of a school year.
  const isDeletedOnLoad = id === 'app' || yearIds.has(id);
  // Names that every object has, such as "constructor", would break lookups by id.
  const breaksLookups = id in Object.prototype;
  return !id || isDeletedOnLoad || breaksLookups ? newId() : id;
}

/** Returns an existing year, because records of any other year would never be shown. */
function readYearId(entry: Fields, places: BackupPlaces, subject?: Subject): string {
  const id = readString(entry.schoolYearId, '');
  return places.yearIds.has(id) ? id : (subject?.schoolYearId ?? places.defaultYearId);
}

function subjectOf(entry: Fields, { subjects }: BackupPlaces): Subject | undefined {
  return subjects.get(readString(entry.subjectId, ''));
}
